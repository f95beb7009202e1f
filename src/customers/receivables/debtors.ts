import { formatDateLong } from '#/kit/text/dates';
import { sumOf } from '#/kit/text/numbers';
import { compareByDateAscending } from '#/kit/text/order';
import { isPaymentDue, type JobRecord, jobBalanceDue, jobWorkSummary } from '#/model/job';
import { paymentDueLabel } from '#/model/receivables';

/** One customer and the jobs that he still owes for, the oldest first. */
export interface Debtor {
  /** The customer's. */
  id: string;
  jobs: JobRecord[];
  owed: number;
  due: JobRecord | undefined;
}

/** Whose day has come stands first, then who owes most. */
export function debtorsOf(jobs: readonly JobRecord[], now: Date): Debtor[] {
  const byCustomer = new Map<string, JobRecord[]>();
  for (const job of jobs) {
    const known = byCustomer.get(job.musteriId);
    if (known) known.push(job);
    else byCustomer.set(job.musteriId, [job]);
  }
  return [...byCustomer]
    .map(([id, theirs]) => ({
      id,
      jobs: theirs.sort(compareByDateAscending),
      owed: sumOf(theirs, jobBalanceDue),
      due: theirs.find((job) => isPaymentDue(job, now)),
    }))
    .sort((a, b) => Number(b.due !== undefined) - Number(a.due !== undefined) || b.owed - a.owed);
}

const day = 24 * 3_600_000;

/** For what, since when, and the day that was promised. */
export function debtorLines({ jobs, due }: Debtor, now: Date): string[] {
  const [oldest, ...others] = jobs as [JobRecord, ...JobRecord[]];
  const age = Math.floor((now.getTime() - oldest.tarih.getTime()) / day);
  return [
    others.length > 0 ? `${jobs.length} açık kayıt` : jobWorkSummary(oldest),
    `en eskisi ${formatDateLong(oldest.tarih)}${age >= 1 ? ` (${age} gün)` : ''}`,
    ...(due ? [paymentDueLabel(due.odemeGunu!, now)] : []),
  ];
}
