import { EMPTY } from 'rxjs';
import { useAppState, useRights } from '#/account/appState';
import { watchHistoryIsComplete } from '#/data/customerBooks';
import { watchJobsOfCustomer } from '#/data/jobQueries';
import { watchQuotesOfCustomer } from '#/data/quoteQueries';
import { useWatch } from '#/data/useWatch';

/** The customer's history, as far as this person may read it. */
export function useCustomerRecords(customerId: string) {
  const { repository } = useAppState();
  const { seesJobs, usesQuotes } = useRights();
  const jobs = useWatch(
    () => (seesJobs ? watchJobsOfCustomer(repository, customerId) : EMPTY),
    [repository, customerId, seesJobs],
  );
  const quotes = useWatch(
    () => (usesQuotes ? watchQuotesOfCustomer(repository, customerId) : EMPTY),
    [repository, customerId, usesQuotes],
  );
  const { value: isComplete } = useWatch(
    () => (seesJobs ? watchHistoryIsComplete(repository, customerId) : EMPTY),
    [repository, customerId, seesJobs],
  );
  return { jobs, quotes, isComplete };
}
