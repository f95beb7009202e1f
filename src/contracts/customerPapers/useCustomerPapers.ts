import { of } from 'rxjs';
import { useAppState, useRights } from '#/account/appState';
import { watchContractsOfCustomer } from '#/data/contractQueries';
import { showFinishedVisitsOfCustomer } from '#/data/customerBooks';
import { watchWorkshopIntakesOfCustomer } from '#/data/customerQueries';
import { watchJobsOfCustomer } from '#/data/jobQueries';
import { watchQuotesOfCustomer } from '#/data/quoteQueries';
import { useWatch } from '#/data/useWatch';

/** What the customer has got on paper; nothing of what this person may not read. */
export function useCustomerPapers(customerId: string) {
  const { repository } = useAppState();
  const { seesJobs, usesQuotes, isOffice, isTechnician, usesCashDesk } = useRights();
  const seesIntakes = isOffice || isTechnician;
  const seesContracts = isOffice || usesCashDesk;
  const jobs = useWatch(
    () => (seesJobs ? watchJobsOfCustomer(repository, customerId) : of([])),
    [repository, customerId, seesJobs],
  );
  const visits = useWatch(
    () =>
      seesJobs ? showFinishedVisitsOfCustomer(repository, customerId) : of({ records: [], isComplete: true }),
    [repository, customerId, seesJobs],
  );
  const quotes = useWatch(
    () => (usesQuotes ? watchQuotesOfCustomer(repository, customerId) : of([])),
    [repository, customerId, usesQuotes],
  );
  const intakes = useWatch(
    () => (seesIntakes ? watchWorkshopIntakesOfCustomer(repository, customerId) : of([])),
    [repository, customerId, seesIntakes],
  );
  const contracts = useWatch(
    () => (seesContracts ? watchContractsOfCustomer(repository, customerId) : of([])),
    [repository, customerId, seesContracts],
  );
  const all = [jobs, visits, quotes, intakes, contracts];
  return {
    jobs: jobs.value ?? [],
    visits: visits.value?.records ?? [],
    quotes: quotes.value ?? [],
    intakes: intakes.value ?? [],
    contracts: contracts.value ?? [],
    isWaiting:
      all.some(({ value, error }) => !value && !error) ||
      (visits.value !== undefined && visits.value.isComplete === undefined),
    isIncomplete: all.some(({ error }) => error) || visits.value?.isComplete === false,
  };
}
