import { sumOf } from '#/kit/text/numbers';
import { isOutsideTurnover, type JobRecord, jobTotal } from '#/model/job';
import { type QuoteRecord, quoteNetTotal } from '#/model/quote';
import {
  acceptedQuotesInPeriod,
  jobsNotFromAcceptedQuotes,
  linkedIdsOfAcceptedQuotes,
} from '#/model/quoteLists';

interface WorkOfPeriod {
  /** Of the period. */
  jobs: readonly JobRecord[];
  /** All that were ever accepted; none for somebody who works alone. */
  acceptedSales: readonly QuoteRecord[];
}

/** What a period brought. Work that came from a sale counts with the sale, on the day of the customer's yes. */
export function countedWork({ jobs, acceptedSales }: WorkOfPeriod, start: Date, end: Date) {
  const sales = acceptedQuotesInPeriod(acceptedSales, start, end);
  const earned = jobs.filter((one) => !isOutsideTurnover(one));
  const others = jobsNotFromAcceptedQuotes(earned, linkedIdsOfAcceptedQuotes(acceptedSales));
  return {
    sales,
    jobs: others,
    turnover: sumOf(others, jobTotal) + sumOf(sales, quoteNetTotal),
  };
}
