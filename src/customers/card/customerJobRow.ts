import type { StatusTone } from '#/kit/statusTone';
import { formatDateLong } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import {
  type JobRecord,
  jobBalanceDue,
  jobPaymentLabel,
  jobTotal,
  jobWorkSummary,
  warrantyEndDate,
} from '#/model/job';
import type { DoneWork } from '#/model/jobOfVisit';

interface JobNote {
  text: string;
  tone: StatusTone;
}

export function customerJobRowTexts(job: DoneWork, now: Date) {
  const total = jobTotal(job);
  return {
    title: jobWorkSummary(job),
    facts: joinNonBlankWithDot([
      formatDateLong(job.tarih),
      job.formNo === null ? '' : `Form ${job.formNo}`,
      job.yapan,
      job.cihazBaslik,
      job.iptal ? 'iptal edildi' : warrantyText(job, now),
    ]),
    amount: total > 0 ? formatLira(total) : '',
    notes: jobNotes(job),
  };
}

/** What is still open: the work, then its money. */
function jobNotes(job: DoneWork): JobNote[] {
  const notes: JobNote[] = job.isSentBack ? [{ text: 'Eksik var', tone: 'uyari' }] : [];
  if (job.visit?.tutar === 'bekliyor') notes.push({ text: 'Tutar yazılmadı', tone: 'uyari' });
  if (jobTotal(job) !== 0 || job.iptal) notes.push({ text: jobPaymentLabel(job), tone: paymentTone(job) });
  return notes;
}

function warrantyText(job: JobRecord, now: Date): string {
  const end = warrantyEndDate(job);
  if (!end) return '';
  return end > now ? `garanti ${formatDateLong(end)} tarihine kadar` : 'garanti bitti';
}

function paymentTone(job: JobRecord): StatusTone {
  if (job.iptal) return 'sonuk';
  return jobTotal(job) < 1 || jobBalanceDue(job) > 0 ? 'uyari' : 'tamam';
}
