import { newId } from '#/data/query';
import { addMonths } from '#/kit/text/calendar';
import { formatDateDdMmYyyy } from '#/kit/text/dates';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import type { AppointmentRecord } from '#/model/appointment';
import { type CustomerDeviceRecord, device } from '#/model/device';
import { type PartValue, part, text, whole } from '#/model/record';

/** As typed on site. Plain texts and numbers, so that the phone can keep them until the server has the job. */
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
});

export const isNamed = ({ tur, marka }: InstalledDevice) => tur.trim() !== '' || marka.trim() !== '';

function warrantyEnd(start: Date, typedMonths: string): Date | null {
  const months = /^\d{1,3}$/.test(typedMonths.trim()) ? Number(typedMonths) : 0;
  return months < 1 ? null : addMonths(start, months);
}

/** What stands on the customer's card. No maintenance is due until the office sets how often. */
export function installedDeviceRecord(
  typed: InstalledDevice,
  { id, musteriId }: Pick<AppointmentRecord, 'id' | 'musteriId'>,
): CustomerDeviceRecord {
  const installed = new Date(typed.eklenme);
  return {
    ...device.read(typed.id, {}, installed),
    kaynakRandevuId: id,
    musteriId,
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

export function installedDeviceDetail({ seriNo, ureticiGaranti, eklenme }: InstalledDevice): string {
  const end = warrantyEnd(new Date(eklenme), ureticiGaranti);
  return joinNonBlankWithDot([
    seriNo.trim() && `Seri no ${seriNo.trim()}`,
    end ? `garanti ${formatDateDdMmYyyy(end)}` : '',
  ]);
}

/** For the account that goes to the office when the finish wasn't taken. */
export const installedDeviceText = ({ tur, marka, model, seriNo }: InstalledDevice) =>
  [tur, marka, model, seriNo.trim() && `seri no ${seriNo}`]
    .map((part) => part.trim())
    .filter((part) => part !== '')
    .join(' ');
