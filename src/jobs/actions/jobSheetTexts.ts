import type { JobActionRights } from '#/jobs/actions/jobActionRights';
import type { StatusTone } from '#/kit/statusTone';
import { formatDateDdMmYyyy, formatDateLong } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { formatQuantityWithUnit } from '#/kit/text/numbers';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { cancellationLine } from '#/model/cancellation';
import {
  isJobFullyPaid,
  isPaymentDue,
  type JobRecord,
  jobBalanceDue,
  jobPaymentLabel,
  jobTotal,
  warrantyEndDate,
} from '#/model/job';
import { type LineItem, lineAmount } from '#/model/lineItem';
import { paymentDueLabel } from '#/model/receivables';

interface JobNote {
  text: string;
  tone: StatusTone;
}

export const jobSheetFacts = (job: JobRecord) =>
  joinNonBlankWithDot([formatDateLong(job.tarih), job.cihazBaslik]);

export const jobLineText = (line: LineItem) =>
  `• ${line.ad}, ${formatQuantityWithUnit(line.birim, line.miktar)} · ${formatLira(lineAmount(line))}`;

/** Money first, then what is promised and what is on paper. */
export function jobNotes(job: JobRecord, now: Date): JobNote[] {
  const total = jobTotal(job);
  const notes: (JobNote | false)[] = [
    job.iptal !== null && { text: 'İptal edildi', tone: 'uyari' },
    total > 0 && { text: `Toplam ${formatLira(total)}`, tone: 'sonuk' },
    total > 0 &&
      job.iptal === null && { text: jobPaymentLabel(job), tone: isJobFullyPaid(job) ? 'tamam' : 'uyari' },
    job.iptal !== null && job.odenen > 0 && { text: `Alınan ${formatLira(job.odenen)}`, tone: 'sonuk' },
    job.odemeGunu !== null &&
      jobBalanceDue(job) > 0 && {
        text: paymentDueLabel(job.odemeGunu, now),
        tone: isPaymentDue(job, now) ? 'uyari' : 'bilgi',
      },
    warrantyNote(job, now),
    job.formNo !== null && { text: `Form no ${job.formNo}`, tone: 'sonuk' },
    Boolean(job.imza) && { text: 'Müşteri imzaladı', tone: 'tamam' },
    job.yapan !== '' && { text: `Yapan: ${job.yapan}`, tone: 'sonuk' },
  ];
  return notes.filter((note) => note !== false);
}

function warrantyNote(job: JobRecord, now: Date): JobNote | false {
  const end = warrantyEndDate(job);
  if (!end) return false;
  return end > now
    ? { text: `Garanti bitişi ${formatDateDdMmYyyy(end)}`, tone: 'bilgi' }
    : { text: 'Garanti bitti', tone: 'sonuk' };
}

/** Why this person can't change anything, and who can. */
export function lockedJobNotice(job: JobRecord, { mayEdit, mayCancel }: JobActionRights): string {
  if (job.iptal) return `${cancellationLine(job.iptal)}. Kayıt saklanır; alacağa ve toplamlara girmez.`;
  if (job.imza) {
    return 'Form müşteriye imzalatıldı; tutar ve malzeme artık değiştirilemez. Ödeme almaya devam edebilirsin.';
  }
  if (mayEdit || mayCancel) return '';
  return job.cari
    ? 'Yanlış yazılan borcu patron düzeltir.'
    : 'Yanlış yazılan tutarı ofis ya da patron düzeltir.';
}
