import { EMPTY } from 'rxjs';
import { useAppState, useRights } from '#/account/appState';
import {
  type CustomerHistory,
  showFinishedVisitsOfCustomer,
  showJobsOfCustomer,
  showQuotesOfCustomer,
} from '#/data/customerBooks';
import { useWatch, type Watched } from '#/data/useWatch';

/** The customer's history, as far as this person may read it. */
export function useCustomerRecords(customerId: string) {
  const { repository } = useAppState();
  const { seesJobs, usesQuotes } = useRights();
  const jobs = useWatch(
    () => (seesJobs ? showJobsOfCustomer(repository, customerId) : EMPTY),
    [repository, customerId, seesJobs],
  );
  const visits = useWatch(
    () => (seesJobs ? showFinishedVisitsOfCustomer(repository, customerId) : EMPTY),
    [repository, customerId, seesJobs],
  );
  const quotes = useWatch(
    () => (usesQuotes ? showQuotesOfCustomer(repository, customerId) : EMPTY),
    [repository, customerId, usesQuotes],
  );
  const countsQuotes = usesQuotes && repository.isBusinessAccount;
  const known = [jobs.value?.isComplete, visits.value?.isComplete, !countsQuotes || quotes.value?.isComplete];
  return {
    jobs: recordsOf(jobs),
    visits: visits.value?.records,
    quotes: recordsOf(quotes),
    isComplete: known.includes(undefined) ? undefined : known.every(Boolean),
  };
}

const recordsOf = <T>({ value, ...others }: Watched<CustomerHistory<T>>): Watched<T[]> => ({
  value: value?.records,
  ...others,
});
