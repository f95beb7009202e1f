import { maintenanceRhythm } from '#/customers/device/deviceTexts';
import { newId } from '#/data/query';
import { addMonths } from '#/kit/text/calendar';
import { formatDateDdMmYyyy } from '#/kit/text/dates';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { searchKey } from '#/kit/text/turkish';
import type { AppointmentRecord } from '#/model/appointment';
import { type CustomerDeviceRecord, device } from '#/model/device';
import type { ProfessionRecord } from '#/model/profession';
import { type PartValue, part, text, whole } from '#/model/record';
import { categoriesNamedIn } from '#/model/serviceCategories/lookups';

/**
 * As typed on site, with the trade that it was found to belong to. Plain texts and numbers, so that the phone can keep
 * them until the server has the job.
 */
export const installedDevice = part({
  id: text,
  tur: text,
  marka: text,
  model: text,
  seriNo: text,
  /** Months, from the day of installation. */
  ureticiGaranti: text,
  iscilikGarantisi: text,
  /** Milliseconds. */
  eklenme: whole,
  meslekId: text,
  meslekAdi: text,
  /** Months between maintenances; 0 reminds of none. */
  bakimAy: whole,
});
export type InstalledDevice = Readonly<PartValue<typeof installedDevice>>;

export const newInstalledDevice = (): InstalledDevice => ({
  id: newId(),
  tur: '',
  marka: '',
  model: '',
  seriNo: '',
  ureticiGaranti: '24',
  iscilikGarantisi: '12',
  eklenme: Date.now(),
  meslekId: '',
  meslekAdi: '',
  bakimAy: 0,
});

/**
 * A boiler is due again after a year, the thermostat beside it never: the device belongs to the trade of the business
 * that lists its kind, whose name stands in it ("Vaillant kombi"), or that customers call so and no other ("Sebil").
 */
export function withTrade(typed: InstalledDevice, trades: readonly ProfessionRecord[]): InstalledDevice {
  const kind = searchKey(typed.tur);
  const trade =
    trades.find(({ turler }) => turler.some((one) => searchKey(one) === kind)) ??
    trades.find(({ ad }) => ad.trim() !== '' && ` ${kind} `.includes(` ${searchKey(ad)} `)) ??
    tradeCalled(kind, trades);
  return trade && kind
    ? { ...typed, meslekId: trade.id, meslekAdi: trade.ad, bakimAy: trade.bakimAy }
    : typed;
}

/** "Petek" is said in three trades, and none lists it. "Yazıcı" is said in two, and one of them lists "Lazer yazıcı". */
function tradeCalled(kind: string, trades: readonly ProfessionRecord[]): ProfessionRecord | undefined {
  const called = categoriesNamedIn(kind).map(({ key }) => key);
  const isListed = ({ turler }: ProfessionRecord) =>
    turler.some((one) => searchKey(one).endsWith(` ${kind}`));
  return trades.find(
    (one) => one.bakimAy > 0 && called.includes(one.id) && (called.length === 1 || isListed(one)),
  );
}

export const isNamed = ({ tur, marka }: InstalledDevice) => tur.trim() !== '' || marka.trim() !== '';

function warrantyEnd(start: Date, typedMonths: string): Date | null {
  const months = /^\d{1,3}$/.test(typedMonths.trim()) ? Number(typedMonths) : 0;
  return months < 1 ? null : addMonths(start, months);
}

/** What stands on the customer's card. */
export function installedDeviceRecord(
  typed: InstalledDevice,
  { id, musteriId }: Pick<AppointmentRecord, 'id' | 'musteriId'>,
): CustomerDeviceRecord {
  const installed = new Date(typed.eklenme);
  return {
    ...device.read(typed.id, {}, installed),
    kaynakRandevuId: id,
    musteriId,
    meslekId: typed.meslekId,
    meslekAdi: typed.meslekAdi,
    bakimAy: typed.bakimAy,
    tur: typed.tur.trim(),
    marka: typed.marka.trim(),
    model: typed.model.trim(),
    seriNo: typed.seriNo.trim(),
    kurulumTarihi: installed,
    ureticiGarantiBitis: warrantyEnd(installed, typed.ureticiGaranti),
    firmaGarantiBitis: warrantyEnd(installed, typed.iscilikGarantisi),
  };
}

export const installedDeviceTitle = ({ tur, marka, model }: InstalledDevice) =>
  joinNonBlankWithDot([tur.trim(), marka.trim(), model.trim()]);

export function installedDeviceDetail(typed: InstalledDevice): string {
  const { seriNo, ureticiGaranti, eklenme, bakimAy } = typed;
  const end = warrantyEnd(new Date(eklenme), ureticiGaranti);
  return joinNonBlankWithDot([
    seriNo.trim() && `Seri no ${seriNo.trim()}`,
    end ? `garanti ${formatDateDdMmYyyy(end)}` : '',
    maintenanceRhythm(bakimAy),
  ]);
}

/** For the account that goes to the office when the finish wasn't taken. */
export const installedDeviceText = ({ tur, marka, model, seriNo }: InstalledDevice) =>
  [tur, marka, model, seriNo.trim() && `seri no ${seriNo}`]
    .map((part) => part.trim())
    .filter((part) => part !== '')
    .join(' ');
