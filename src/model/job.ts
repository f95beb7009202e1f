import { addMonths, daysBetween } from '#/kit/text/calendar';
import { formatLira } from '#/kit/text/money';
import { nearestDayFirst } from '#/kit/text/order';
import { foldForSearch } from '#/kit/text/turkish';
import { cancellation } from '#/model/cancellation';
import type { CustomerRecord } from '#/model/customer';
import { jobPhoto } from '#/model/jobPhoto';
import { lineItem, linesCost, linesTotal } from '#/model/lineItem';
import {
  date,
  dateOrNow,
  listOf,
  type RecordOf,
  record,
  text,
  textOrNull,
  texts,
  truth,
  typedText,
  whole,
  wholeOrNull,
} from '#/model/record';
import { refundFields } from '#/model/refund';
import { type Fields, plus } from '#/model/writes';

/** What the office or the technician saves. */
const saved = {
  musteriId: text,
  cihazId: textOrNull,
  cihazBaslik: text,
  tarih: dateOrNow,
  islemler: texts,
  not: typedText,
  /** What the customer complained about. */
  ariza: typedText.leftOutWhenEmpty,
  iscilik: whole,
  malzemeler: listOf(lineItem),
  garantiAy: whole,
  formNo: wholeOrNull,
  randevuId: textOrNull,
  /** The day on which the customer promised to pay. */
  odemeGunu: date,
  yapan: text,
  /** A plain debt on the customer's account, not a service job. */
  cari: truth.leftOutWhenEmpty,
};

const writtenElsewhere = {
  odenen: whole,
  garantiHatirlatildi: truth,
  fotolar: listOf(jobPhoto),
  imza: textOrNull,
  imzaAd: text,
  imzaTarihi: date,
  formGonderildi: date,
  dogrulamaAnahtari: text,
  /** Written in when the customer's own record is deleted. */
  musteriAd: text,
  iptal: cancellation,
  ...refundFields,
};

/** Work done for a customer, with what it costs him. */
export const job = record({ ...saved, ...writtenElsewhere });
export type JobRecord = RecordOf<typeof job>;

const savedJob = record(saved);
type SavedJob = Omit<RecordOf<typeof savedJob>, 'id'>;
type Priced = Pick<JobRecord, 'iscilik' | 'malzemeler'>;

export const jobToMap = (one: SavedJob): Fields => ({
  ...savedJob.whole(one),
  ucret: jobTotal(one),
  malzemeMaliyeti: jobMaterialCost(one),
  garantiBitis: warrantyEndDate(one),
});

/** What an edit changes, with what is worked out from it. */
export function jobChanges(before: SavedJob, after: SavedJob): Fields {
  const edited = savedJob.edited(before, after, ['tarih', 'garantiAy'], ['cihazId', 'cihazBaslik']);
  return {
    ...edited,
    ...(('iscilik' in edited || 'malzemeler' in edited) && {
      // Others may have written of the price meanwhile: who signs for the total must have seen theirs, too.
      ucret: plus(jobTotal(after) - jobTotal(before)),
      malzemeMaliyeti: jobMaterialCost(after),
    }),
    ...('tarih' in edited && { garantiBitis: warrantyEndDate(after) }),
  };
}

/** Describes what somebody owed before his firm worked with this application. */
export const openingBalance = 'Açılış bakiyesi';
/** A debt that is asked for and paid like others, though no month has earned it: an old one, or VAT. */
export function isOutsideTurnover({ cari, not }: Pick<JobRecord, 'cari' | 'not'>): boolean {
  const said = foldForSearch(not).trim();
  // "KDV · T-0782" and "Kombinin KDV'si", but no "KDV dahil montaj"; phones type another apostrophe.
  const isVat = /^kdv(?!\W?(dahil|haric|li\b|siz\b))|kdv\W?si$/.test(said);
  return cari && (isVat || said.startsWith(foldForSearch(openingBalance)));
}

export const jobMaterialsTotal = (one: Pick<Priced, 'malzemeler'>) => linesTotal(one.malzemeler);
export const jobMaterialCost = (one: Pick<Priced, 'malzemeler'>) => linesCost(one.malzemeler);
export const jobTotal = (one: Priced) => one.iscilik + jobMaterialsTotal(one);

/** Never below 0: who paid too much owes nothing, and nobody owes for a cancelled job. */
export const jobBalanceDue = (one: JobRecord) => (one.iptal ? 0 : Math.max(jobTotal(one) - one.odenen, 0));
export const isJobFullyPaid = (one: JobRecord) =>
  !one.iptal && jobTotal(one) >= 1 && jobBalanceDue(one) === 0;
const isJobPartlyPaid = (one: JobRecord) => one.odenen >= 1 && jobBalanceDue(one) >= 1;

/** Why a step comes too late for whoever had the job or debt standing open. */
export const jobIsCancelled = ({ iptal, cari }: Pick<JobRecord, 'iptal' | 'cari'>) =>
  iptal ? `Bu ${cari ? 'borç' : 'iş'} bu arada iptal edildi.` : null;

export function jobPaymentLabel(one: JobRecord): string {
  if (one.iptal) return 'İptal';
  if (jobTotal(one) === 0) return '';
  if (isJobFullyPaid(one)) return 'Ödendi';
  return isJobPartlyPaid(one) ? `Kalan ${formatLira(jobBalanceDue(one))}` : 'Ödenmedi';
}

export const isPaymentDue = (one: JobRecord, today: Date) =>
  one.odemeGunu !== null && daysBetween(one.odemeGunu, today) <= 0 && jobBalanceDue(one) > 0;
export const jobsWithPaymentDue = (jobs: readonly JobRecord[], today: Date) =>
  nearestDayFirst(
    jobs.filter((one) => isPaymentDue(one, today)),
    (one) => one.odemeGunu,
    today,
  );

export function jobWorkSummary(one: Pick<JobRecord, 'cari' | 'not' | 'islemler'>): string {
  if (one.cari) return one.not.trim() ? `Borç: ${one.not.trim()}` : 'Borç';
  return one.islemler.join(', ') || 'Servis';
}

export const warrantyEndDate = (one: Pick<JobRecord, 'tarih' | 'garantiAy'>) =>
  one.garantiAy > 0 ? addMonths(one.tarih, one.garantiAy) : null;

export const serviceJobsOf = <J extends JobRecord>(jobs: readonly J[]): J[] =>
  jobs.filter((one) => !one.iptal && !one.cari);

/** From 15 days before the end until 30 days after it, unless the customer was told. */
export function jobsWithWarrantyEnding(
  jobs: readonly JobRecord[],
  customers: readonly CustomerRecord[],
  today: Date,
): JobRecord[] {
  const active = new Set(customers.filter((one) => !one.arsiv).map((one) => one.id));
  const ending = jobs.filter((one) => {
    const end = warrantyEndDate(one);
    if (!end || one.garantiHatirlatildi || one.iptal || !active.has(one.musteriId)) return false;
    const daysLeft = daysBetween(end, today);
    return daysLeft >= -30 && daysLeft <= 15;
  });
  return nearestDayFirst(ending, warrantyEndDate, today);
}
