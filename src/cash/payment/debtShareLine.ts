import type { JobShare } from '#/cash/payment/jobPaymentWrites';
import { formatDayMonth } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { jobBalanceDue, jobWorkSummary } from '#/model/job';

/** "10 Mart Klima bakımı: 300 ₺ (kalan 200 ₺)" */
export function debtShareLine({ job, amount }: JobShare): string {
  const left = jobBalanceDue(job) - amount;
  const rest = left >= 1 ? ` (kalan ${formatLira(left)})` : '';
  return `${formatDayMonth(job.tarih)} ${jobWorkSummary(job)}: ${formatLira(amount)}${rest}`;
}
