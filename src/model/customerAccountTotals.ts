import { sumOf } from '#/kit/text/numbers';
import { type JobRecord, jobBalanceDue, jobTotal } from '#/model/job';
import type { QuoteRecord } from '#/model/quote';
import { quoteOpenBalance, quoteOwed } from '#/model/quoteBalance';
import { jobsNotFromAcceptedQuotes, linkedIdsOfAcceptedQuotes } from '#/model/quoteLists';

/** Whole lira. */
interface CustomerAccountTotals {
  /** What jobs and sales cost the customer. */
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
  const salesRemaining = sumOf(sales, quoteOpenBalance);
  return {
    total: sumOf(counted, jobTotal) + sumOf(sales, quoteOwed),
    paid: sumOf(counted, (one) => one.odenen) + sumOf(sales, (one) => one.odenen),
    remaining: sumOf(counted, jobBalanceDue) + salesRemaining,
    salesRemaining,
    paidOnCancelledJobs: sumOf(cancelledJobs, (one) => one.odenen),
    paidOnCancelledSales: sumOf(cancelledSales, (one) => one.odenen + one.iadeEdilen),
    refunded: sumOf([...cancelledJobs, ...cancelledSales], (one) => one.iadeEdilen),
  };
}
