import { type JobRecord, jobBalanceDue, jobTotal } from '#/model/job';
import { type QuoteRecord, quoteNetTotal } from '#/model/quote';
import { jobsNotFromAcceptedQuotes, linkedIdsOfAcceptedQuotes } from '#/model/quoteLists';
import { quoteOpenBalance } from '#/model/receivables';

/** Whole lira. */
export interface CustomerAccountTotals {
  /** The value of jobs and sales. */
  total: number;
  paid: number;
  remaining: number;
  /** The part of `remaining` that is owed for sales. */
  salesRemaining: number;
  /** Taken for what was cancelled later: in none of the sums above. */
  paidOnCancelledJobs: number;
  paidOnCancelledSales: number;
  refunded: number;
}

const sum = <T>(records: readonly T[], amount: (one: T) => number) =>
  records.reduce((total, one) => total + amount(one), 0);

/** In a business with a team an accepted quote stands for its job; others have no money on quotes. */
export function customerAccountTotals(
  jobs: readonly JobRecord[],
  quotes: readonly QuoteRecord[],
  isBusinessAccount: boolean,
): CustomerAccountTotals {
  const ofBusiness = isBusinessAccount ? quotes : [];
  const sales = ofBusiness.filter((one) => one.durum === 'kabul');
  const cancelledSales = ofBusiness.filter((one) => one.durum === 'iptal');
  const cancelledJobs = jobs.filter((one) => one.iptal);
  const counted = jobsNotFromAcceptedQuotes(
    jobs.filter((one) => !one.iptal),
    linkedIdsOfAcceptedQuotes(sales),
  );
  const salesRemaining = sum(sales, quoteOpenBalance);
  return {
    total: sum(counted, jobTotal) + sum(sales, quoteNetTotal),
    paid: sum(counted, (one) => one.odenen) + sum(sales, (one) => one.odenen),
    remaining: sum(counted, jobBalanceDue) + salesRemaining,
    salesRemaining,
    paidOnCancelledJobs: sum(cancelledJobs, (one) => one.odenen),
    paidOnCancelledSales: sum(cancelledSales, (one) => one.odenen + one.iadeEdilen),
    refunded: sum([...cancelledJobs, ...cancelledSales], (one) => one.iadeEdilen),
  };
}
