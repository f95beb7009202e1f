import { addMonths } from '#/kit/text/calendar';
import { distinctTexts } from '#/kit/text/distinctTexts';
import { compareDates, nearestDayFirst } from '#/kit/text/order';
import { joinNonBlankWithDot, lowerFirstUnlessAbbreviation } from '#/kit/text/phrases';
import { toLowerCaseTr } from '#/kit/text/turkish';
import type { CustomerRecord } from '#/model/customer';
import { date, dateOrNow, type RecordOf, record, text, typedText, whole } from '#/model/record';

/** A device that stands at a customer. */
export const device = record({
  /** The visit on which a technician added it. */
  kaynakRandevuId: text.leftOutWhenEmpty,
  musteriId: text,
  meslekId: text,
  meslekAdi: text,
  tur: text,
  marka: text,
  secenekEtiketi: text,
  secenek: text,
  model: typedText,
  konum: typedText,
  /** Months between maintenances; 0 reminds of none. */
  bakimAy: whole,
  /** The installation or the last maintenance. */
  sonBakim: date,
  bekletBitis: date,
  olusturma: dateOrNow,
  seriNo: typedText,
  kurulumTarihi: date,
  ureticiGarantiBitis: date,
  firmaGarantiBitis: date,
});
export type CustomerDeviceRecord = RecordOf<typeof device>;

export const customerDevices = (devices: readonly CustomerDeviceRecord[], customerId: string) =>
  devices
    .filter((one) => one.musteriId === customerId)
    .sort((a, b) => compareDates(a.olusturma, b.olusturma));

/** "Demirdöküm kombi" */
export function deviceTitle({ marka, tur, meslekAdi }: CustomerDeviceRecord): string {
  const kind = lowerFirstUnlessAbbreviation(tur || meslekAdi);
  return `${marka.trim()} ${kind}`.trim() || 'Cihaz';
}

/** A bare number needs its label: "BTU: 12000", but "12000 BTU". */
export function deviceIdentifierText({ secenek, secenekEtiketi }: CustomerDeviceRecord): string {
  const namesItself = /[A-Za-zÇĞİÖŞÜçğıöşü]/.test(secenek);
  return secenek && secenekEtiketi && !namesItself ? `${secenekEtiketi}: ${secenek}` : secenek;
}

export const deviceLine = (one: CustomerDeviceRecord) =>
  joinNonBlankWithDot([deviceTitle(one), deviceIdentifierText(one)]);

/** For who has to find it: a house may have another one like it, a floor above. */
export const deviceWithPlace = (one: CustomerDeviceRecord) =>
  joinNonBlankWithDot([deviceLine(one), one.konum.trim()]);

/** Labels that tell a customer's devices apart: twins by their place, then by a number. */
export function deviceChoices(devices: readonly CustomerDeviceRecord[]): { key: string; label: string }[] {
  const lines = devices.map((one) => toLowerCaseTr(deviceLine(one)));
  const labels = devices.map((one, index) => {
    const hasTwin = lines.filter((line) => line === lines[index]).length > 1;
    return hasTwin ? deviceWithPlace(one) : deviceLine(one);
  });
  const distinct = distinctTexts(labels);
  return devices.map(({ id }, index) => ({ key: id, label: distinct[index]! }));
}

export const nextMaintenanceDate = ({ bakimAy, sonBakim, olusturma }: CustomerDeviceRecord): Date | null =>
  bakimAy < 1 ? null : addMonths(sonBakim ?? olusturma, bakimAy);

/** From a week ahead on, unless the reminder was put off. */
export function isMaintenanceDueSoon(one: CustomerDeviceRecord, now: Date): boolean {
  const next = nextMaintenanceDate(one);
  if (!next || (one.bekletBitis && one.bekletBitis > now)) return false;
  return next.getTime() <= now.getTime() + 7 * 24 * 3_600_000;
}

/** Who was put off is called on that day: he isn't late by the months since his maintenance. */
function dayToCall(one: CustomerDeviceRecord): Date | null {
  const next = nextMaintenanceDate(one);
  return next && one.bekletBitis && one.bekletBitis > next ? one.bekletBitis : next;
}

/** Archived customers aren't called. */
export function devicesWithMaintenanceDue(
  devices: readonly CustomerDeviceRecord[],
  customers: readonly CustomerRecord[],
  now: Date,
): CustomerDeviceRecord[] {
  const active = new Set(customers.filter((one) => !one.arsiv).map((one) => one.id));
  return nearestDayFirst(
    devices.filter((one) => active.has(one.musteriId) && isMaintenanceDueSoon(one, now)),
    dayToCall,
    now,
  );
}
