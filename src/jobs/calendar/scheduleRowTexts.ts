import { formatTimeHm } from '#/kit/text/dates';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import type { AppointmentRecord } from '#/model/appointment';
import { appointmentRowBadge, type SalesProgress } from '#/model/appointmentMarks';
import { isOpenUrgentAppointment } from '#/model/appointmentState';
import { type CustomerRecord, customerDisplayName } from '#/model/customer';
import { whoGoes } from '#/model/technicianWhoLeft';
import type { UserRecord } from '#/model/user';

/** "Çankaya" of "Çankaya, Atatürk Bulvarı 12"; nothing when the first part is no district. */
export function shortAddressPart(address: string): string {
  const trimmed = address.trim();
  const comma = trimmed.indexOf(',');
  const district = trimmed.slice(0, Math.max(comma, 0)).trim();
  return district.length <= 24 && !/\d/.test(district) ? district : '';
}

const kindWords = { is: '', kesif: 'Keşif', gorusme: 'Görüşme' } as const;

export const appointmentLineText = (
  { tur, aciklama, cihazBaslik }: AppointmentRecord,
  shortAddress: string,
) => joinNonBlankWithDot([kindWords[tur], aciklama, cihazBaslik, shortAddress]);

interface RowContext {
  /** The customer's card may have a newer name and address than the appointment. */
  customer: CustomerRecord | undefined;
  business: UserRecord;
  today: Date;
  progress: SalesProgress;
}

/** What a calendar says of an appointment. */
export function scheduleRowTexts(
  one: AppointmentRecord,
  { customer, business, today, progress }: RowContext,
) {
  const reason = one.durum === 'iptal' ? one.iptalSebep.trim() : '';
  const address = shortAddressPart(customer?.adres || one.musteriAdres);
  return {
    timeText: formatTimeHm(one.zaman),
    title: (customer ? customerDisplayName(customer) : one.musteriAd) || 'Müşteri',
    person: whoGoes(one, business),
    detail: appointmentLineText(one, address),
    extraLine: reason && `İptal sebebi: ${reason}`,
    urgent: isOpenUrgentAppointment(one),
    badge: appointmentRowBadge(one, { today, business, progress }),
    dimmed: one.durum === 'iptal',
  };
}
