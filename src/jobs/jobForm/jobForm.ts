import { type PaymentForm, paidAmount } from '#/cash/payment/paymentOutcome';
import { mergedJobGoods } from '#/jobs/mergedGoods';
import { splitWorkDescription } from '#/jobs/workDescription';
import { amountFieldText, enteredAmount, formatLira } from '#/kit/text/money';
import { isNotBlank } from '#/kit/text/phrases';
import type { AppointmentRecord } from '#/model/appointment';
import { validateWholesalerPos } from '#/model/collection';
import { type JobRecord, jobTotal } from '#/model/job';
import { dayOfWork } from '#/model/jobOfVisit';
import type { LineItem } from '#/model/lineItem';

/** What was chosen and typed on the page. */
export interface JobForm {
  cihazId: string | null;
  /** Tapped; what else was done is typed, with commas between. */
  kinds: readonly string[];
  otherWork: string;
  ariza: string;
  not: string;
  malzemeler: LineItem[];
  iscilik: string;
  /** Only a new job takes money here. */
  payment: PaymentForm;
  odemeGunu: Date | null;
  garantiAy: number;
  tarih: Date;
}

/** What the page was opened with. */
export interface OpenedJobForm {
  customerId: string;
  /** Written before, to be changed. */
  job?: JobRecord | undefined;
  /** The visit on which the work was done. */
  appointment?: AppointmentRecord | undefined;
  deviceId?: string | null | undefined;
  workKinds?: readonly string[] | undefined;
}

interface Vocabulary {
  workKinds: readonly string[];
  maintenanceWorkKinds: readonly string[];
}

export function openingJobForm(
  opened: OpenedJobForm,
  vocabulary: Vocabulary,
  isTeam: boolean,
  now: Date,
): JobForm {
  const { job } = opened;
  const payment: PaymentForm = {
    choice: isTeam ? 'Sonra alınacak' : 'Tamamı alındı',
    amountText: '',
    method: 'Nakit',
    wholesaler: undefined,
  };
  if (job) {
    const { cihazId, ariza, not, malzemeler, iscilik, odemeGunu, garantiAy, tarih } = job;
    return {
      cihazId,
      ariza,
      not,
      malzemeler,
      odemeGunu,
      garantiAy,
      tarih,
      payment,
      ...splitWork(job.islemler, vocabulary.workKinds),
      iscilik: amountFieldText(iscilik),
    };
  }
  const planned = plannedWork(opened.appointment, vocabulary);
  return {
    cihazId: opened.deviceId ?? opened.appointment?.cihazId ?? null,
    ...splitWork([...(opened.workKinds ?? []), ...planned.kinds, ...planned.items], vocabulary.workKinds),
    ariza: planned.complaint,
    not: '',
    malzemeler: [],
    iscilik: '',
    payment,
    odemeGunu: null,
    garantiAy: 0,
    tarih: dayOfJob(opened.appointment, now),
  };
}

/** The office often writes the amount the next morning; warranty and next maintenance count from the work. */
const dayOfJob = (visit: AppointmentRecord | undefined, now: Date) =>
  visit?.durum === 'tamam' && dayOfWork(visit) < now ? dayOfWork(visit) : now;

const splitWork = (work: readonly string[], offered: readonly string[]) => ({
  kinds: offered.filter((kind) => work.includes(kind)),
  otherWork: work.filter((one) => !offered.includes(one)).join(', '),
});

/** The office has written why the technician goes there. */
const plannedWork = (visit: AppointmentRecord | undefined, vocabulary: Vocabulary) =>
  splitWorkDescription(visit?.aciklama ?? '', {
    ...vocabulary,
    isFromQuote: Boolean(visit && (visit.teklifId || visit.tur === 'kesif')),
  });

/** How the money comes in is no change by itself. */
export function isSameJobForm(a: JobForm, b: JobForm): boolean {
  const said = ({ payment: { choice, amountText }, ...rest }: JobForm) =>
    JSON.stringify([rest, choice, amountText]);
  return a === b || said(a) === said(b);
}

/** Both say what was done: with another list of kinds to tap, the same work stands in the other one. */
export const whatWasDone = ['kinds', 'otherWork'] as const;

/** Over a job that others have saved meanwhile: theirs is `latest`, what was changed here since `first` stays. */
export function rebasedJobForm(form: JobForm, first: JobForm, latest: JobForm): JobForm {
  const changed = (Object.keys(form) as (keyof JobForm)[]).filter(
    (key) => JSON.stringify(form[key]) !== JSON.stringify(first[key]),
  );
  const kept = whatWasDone.some((key) => changed.includes(key)) ? [...changed, ...whatWasDone] : changed;
  const rebased = { ...latest, ...Object.fromEntries(kept.map((key) => [key, form[key]])) };
  if (!changed.includes('malzemeler')) return rebased;
  return { ...rebased, malzemeler: mergedJobGoods(form.malzemeler, first.malzemeler, latest.malzemeler) };
}

export const jobFormTotal = ({ iscilik, malzemeler }: JobForm) =>
  jobTotal({ iscilik: enteredAmount(iscilik), malzemeler });

export interface JobFormProblem {
  badge: string;
  text: string;
  /** Stands at the field of a partial payment. */
  amountError?: string;
}

/** What is missing or wrong; null when the job can be saved. */
export function jobFormProblem(form: JobForm, isNew: boolean): JobFormProblem | null {
  if (![...form.kinds, form.otherWork.replaceAll(',', ''), form.not].some(isNotBlank)) {
    return { badge: '1 eksik', text: 'Yapılan işi seç ya da not yaz.' };
  }
  const total = jobFormTotal(form);
  if (total < 0) return { badge: 'Düzelt', text: "Toplam 0\u00a0₺'dan az; indirim satırını düzelt." };
  if (!isNew || total === 0 || form.payment.choice === 'Sonra alınacak') return null;
  const amount = paidAmount(form.payment, { total, most: total });
  const amountError =
    amount < 1
      ? 'Alınan tutarı yaz.'
      : amount > total
        ? `Toplamdan (${formatLira(total)}) fazla olamaz.`
        : undefined;
  if (amountError) return { badge: 'Düzelt', text: 'Alınan tutarı düzelt.', amountError };
  const missing = validateWholesalerPos(form.payment.method, form.payment.wholesaler);
  return missing ? { badge: '1 eksik', text: missing } : null;
}
