import { formatDayMonth } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import type { MonthPeriod } from '#/kit/text/periods';
import type { AppointmentRecord } from '#/model/appointment';
import { type EarningsSummary, earningsBalance } from '#/model/earnings';
import { earnedIn, earningOf } from '#/payroll/technician/technicianWeeks';

export interface EarningsStatement {
  /** Of the business. */
  sender: string;
  name: string;
  week: MonthPeriod;
  jobs: readonly AppointmentRecord[];
  /** All that he has ever earned and got. */
  summary: EarningsSummary;
}

/** A technician's week, as it is sent to him. */
export function buildEarningsStatementText({ sender, name, week, jobs, summary }: EarningsStatement): string {
  const { jobs: byJob, entitlements, paid, advances } = summary;
  const balance = earningsBalance(summary);
  const earned =
    entitlements === 0
      ? `hak ediş ${formatLira(byJob)}`
      : `hak edilen ${formatLira(entitlements + byJob)} (iş başı ${formatLira(byJob)}, maaş ve prim ${formatLira(entitlements)})`;
  return [
    `${sender} · hak ediş`,
    `${name} · ${week.label}`,
    '',
    ...jobs.map(
      (job) => `• ${formatDayMonth(job.zaman)} ${job.musteriAd}: ${earningOf(job, 'tutar yazılmadı')}`,
    ),
    '',
    `Bu hafta ${formatLira(earnedIn(jobs))}`,
    `Bugüne kadar ${earned} · ödenen ${formatLira(paid)} · avans ${formatLira(advances)}`,
    balance < 0 ? `Fazla ödeme ${formatLira(-balance)}` : `Kalan alacağın ${formatLira(balance)}`,
  ].join('\n');
}
