import { addMonths, clockOf, daysBetween, momentAt, startOfDay } from '#/kit/text/calendar';
import { formatDate, formatDateDdMmYyyy, formatDateLong } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { compareDates } from '#/kit/text/order';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { checklistCopy } from '#/model/checklist';
import { type CustomerDeviceRecord, deviceWithPlace } from '#/model/device';
import {
  date,
  Field,
  oneOf,
  type RecordOf,
  record,
  text,
  texts,
  typedText,
  whole,
  within,
} from '#/model/record';
import type { Fields } from '#/model/writes';

const saved = {
  ad: typedText,
  musteriId: text,
  musteriAd: text,
  musteriTel: text,
  adres: text,
  cihazIdler: texts,
  /** Months between visits. */
  periyotAy: new Field<number>((stored, now, document) => {
    const months = whole.read(stored, now, document);
    return months >= 1 ? months : 12;
  }),
  sonrakiZiyaret: date,
  bitis: date,
  yenileme: oneOf(['otomatik', 'elle'], 'elle'),
  /** The fee is owed for each visit, or once a contract year. */
  ucretTuru: oneOf(['ziyaret', 'donemsel'], 'donemsel'),
  ucret: whole,
  /** On work outside the planned visits. */
  indirimYuzde: within(0, 100, whole),
  kontrolListesi: checklistCopy,
  durum: oneOf(['aktif', 'bitti', 'iptal'], 'aktif'),
  not: typedText,
};

/** Regular maintenance visits. The server opens them, counts them and ends the contract. */
export const contract = record({ ...saved, ziyaretSayisi: whole });
export type ContractRecord = RecordOf<typeof contract>;

const savedContract = record(saved);
export const contractToMap = (one: Omit<RecordOf<typeof savedContract>, 'id'>): Fields =>
  savedContract.whole(one);

/** Contracts without a next visit stand last. */
export const compareContractsByVisit = (a: ContractRecord, b: ContractRecord) => {
  if (a.sonrakiZiyaret && b.sonrakiZiyaret) return compareDates(a.sonrakiZiyaret, b.sonrakiZiyaret);
  return Number(b.sonrakiZiyaret !== null) - Number(a.sonrakiZiyaret !== null);
};

export function contractPeriodLabel(months: number): string {
  if (months === 1) return 'Aylık';
  return months === 12 ? 'Yılda bir' : `${months} ayda bir`;
}

/** The server opens no visit after the end of a contract that isn't renewed by itself. */
export function nextContractVisit({ durum, sonrakiZiyaret, bitis, yenileme }: ContractRecord): Date | null {
  if (durum !== 'aktif' || !sonrakiZiyaret) return null;
  return bitis && yenileme === 'elle' && daysBetween(sonrakiZiyaret, bitis) > 0 ? null : sonrakiZiyaret;
}

const stateLabels = { aktif: 'aktif', iptal: 'iptal edildi', bitti: 'bitti' };

export function contractPlanLines(one: ContractRecord): string[] {
  const { bitis, ucret, indirimYuzde, ziyaretSayisi } = one;
  const next = nextContractVisit(one);
  const visits = joinNonBlankWithDot([
    contractPeriodLabel(one.periyotAy),
    next ? `sonraki ${formatDateLong(next)}` : '',
    ziyaretSayisi > 0 ? `${ziyaretSayisi} ziyaret yapıldı` : '',
  ]);
  const renewal = one.yenileme === 'otomatik' ? 'bitişte bir yıl uzar' : 'bitişte biter';
  return [
    one.musteriAd.trim() && `Müşteri: ${one.musteriAd.trim()}`,
    `Ziyaret: ${visits}`,
    ucret > 0 && `Ücret: ${formatLira(ucret)} ${one.ucretTuru === 'ziyaret' ? 'ziyaret başı' : 'dönemlik'}`,
    indirimYuzde > 0 && `Plansız işte %${indirimYuzde} indirim`,
    bitis && `Bitiş: ${formatDateLong(bitis)} · ${renewal}`,
    `Durum: ${stateLabels[one.durum]}`,
    one.not.trim() && `Not: ${one.not.trim()}`,
  ].filter((line) => typeof line === 'string' && line !== '') as string[];
}

/** The end of the contract year that holds a moment; an anniversary opens the next year. */
export function contractPeriodEnd({ bitis }: Pick<ContractRecord, 'bitis'>, moment: Date): Date {
  if (!bitis) return momentAt(clockOf(moment).year, 12, 31);
  const day = startOfDay(moment);
  let end = startOfDay(bitis);
  for (let year = 0; year < 100 && day < addMonths(end, -12); year++) end = addMonths(end, -12);
  return end;
}

/** The job that charges a year's fee has this id, so that no year is charged twice. */
export const contractPeriodFeeKey = (one: ContractRecord, moment: Date) =>
  `sozucret_${one.id}_${formatDate(contractPeriodEnd(one, moment), 'yMMdd')}`;

export const contractPeriodFeeNote = (one: ContractRecord, moment: Date) =>
  `Bakım sözleşmesi · ${one.ad.trim()} · dönem sonu ${formatDateDdMmYyyy(contractPeriodEnd(one, moment))}`;

export const hasPeriodFee = (one: ContractRecord) =>
  one.id !== '' && one.ucretTuru === 'donemsel' && one.ucret > 0 && one.durum !== 'iptal';

/** The fee comes into the amount of each visit by itself. */
export const chargesVisits = (one: ContractRecord) =>
  one.ucretTuru === 'ziyaret' && one.ucret > 0 && one.durum !== 'iptal';

export const perVisitFeeNotice = (fee: number) =>
  `Ziyaret başı ücret ${formatLira(fee)}; müşteri tutarını yazarken hazır gelir.`;

export const contractCovers = 'Sözleşmedeki cihazlar: ';
/** Tells the technician, who can't open the contract, which of the customer's devices it is about. */
export const contractDevicesNote = (devices: readonly CustomerDeviceRecord[]) =>
  devices.length > 0 ? `${contractCovers}${devices.map(deviceWithPlace).join(', ')}` : '';

/** The contract whose visit an appointment is. */
export const contractIdFromVisitId = (appointmentId: string): string | null =>
  /^soz_(.+)_\d{8}$/.exec(appointmentId)?.[1] ?? null;
