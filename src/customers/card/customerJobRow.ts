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

export function customerJobRowTexts(job: JobRecord, now: Date) {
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
    payment: total !== 0 || job.iptal ? { text: jobPaymentLabel(job), tone: paymentTone(job) } : null,
  };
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
