import { jobCollectionWrite } from '#/cash/payment/jobCollectionWrite';
import type { Writing } from '#/data/repository';
import { compareDates } from '#/kit/text/order';
import type { CustomerPayment } from '#/model/customerPayment';
import { type JobRecord, jobBalanceDue, jobTotal } from '#/model/job';
import { plus, type Write } from '#/model/writes';

export interface JobShare {
  job: JobRecord;
  amount: number;
}

/** One sum for several debts pays the oldest first. */
export function allocateOldestFirst(jobs: readonly JobRecord[], amount: number): JobShare[] {
  const open = jobs
    .filter((job) => jobBalanceDue(job) >= 1)
    .sort((a, b) => compareDates(a.tarih, b.tarih) || (a.id < b.id ? -1 : 1));
  const shares: JobShare[] = [];
  let left = amount;
  for (const job of open) {
    if (left < 1) break;
    const share = Math.min(left, jobBalanceDue(job));
    shares.push({ job, amount: share });
    left -= share;
  }
  return shares;
}

export interface JobPayment {
  method: CustomerPayment['method'];
  wholesaler?: CustomerPayment['wholesaler'];
  customerName: string;
  /** On which the customer pays the rest of a job. */
  dayForRest: (job: JobRecord) => Date | null;
}

/** All shares carry one moment: on the customer's account they are one payment. */
export function jobPaymentWrites(
  shares: readonly JobShare[],
  payment: JobPayment,
  writing: Writing,
): Write[] {
  const { method, wholesaler, customerName, dayForRest } = payment;
  return shares.flatMap(({ job, amount }): Write[] => {
    const rest = Math.max(jobTotal(job) - job.odenen - amount, 0);
    const paid = { odenen: plus(amount), kalan: rest, odemeGunu: rest >= 1 ? dayForRest(job) : null };
    return [
      jobCollectionWrite(job, { amount, method, wholesaler }, customerName, writing),
      { path: writing.repository.path('isler', job.id), update: paid },
    ];
  });
}
