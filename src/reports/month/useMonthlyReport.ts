import { of } from 'rxjs';
import { useAppState, useBusiness } from '#/account/appState';
import { watchCashEntriesBetween, watchCollectionsBetween } from '#/data/cashQueries';
import { watchJobCostsBetween, watchJobsBetween } from '#/data/jobQueries';
import { useLive } from '#/data/useLive';
import { useWatch } from '#/data/useWatch';
import { startOfMonth } from '#/kit/text/calendar';
import type { MonthPeriod } from '#/kit/text/periods';
import { useQuoteCosts } from '#/quotes/useQuoteCosts';
import { profitFigures } from '#/reports/month/profitFigures';

/** Everything that the report of a month is made of; follows each change. */
export function useMonthlyReport(period: MonthPeriod) {
  const session = useAppState();
  const { repository } = session;
  const { isletme } = useBusiness();
  const costs = useQuoteCosts();
  const { start, end } = period;
  const showsJobCosts = isletme && costs.seesCosts;

  const jobs = useWatch(() => watchJobsBetween(repository, start, end), [repository, start]);
  const movements = useWatch(() => watchCashEntriesBetween(repository, start, end), [repository, start]);
  const collections = useWatch(
    () => watchCollectionsBetween(repository, startOfMonth(start, -5), end),
    [repository, start],
  );
  // Without them the lines' own costs have to do.
  const jobCosts = useWatch(
    () => (showsJobCosts ? watchJobCostsBetween(repository, start, end) : of(new Map())),
    [repository, start, showsJobCosts],
  );
  const acceptedSales = useLive(session.acceptedSales);
  const stockCards = useLive(session.activeStockCards);
  const sessionFailed = useLive(session.readErrorBanner) !== undefined;

  const hasFailed =
    [jobs, movements, collections].some(({ error }) => error) || (!acceptedSales && sessionFailed);
  const costsAreKnown = (jobCosts.value || jobCosts.error) && (stockCards || sessionFailed);
  const isHere = jobs.value && movements.value && collections.value && acceptedSales && costsAreKnown;
  return {
    hasFailed,
    report:
      !hasFailed && isHere
        ? {
            jobs: jobs.value!,
            collectionsOfHalfYear: collections.value!,
            figures: profitFigures(
              period,
              {
                jobs: jobs.value!,
                collections: collections.value!.filter(({ tarih }) => tarih >= start),
                movements: movements.value!,
                acceptedSales: acceptedSales!,
                jobCosts: jobCosts.value ?? new Map(),
              },
              costs,
            ),
          }
        : undefined,
    retry() {
      if (sessionFailed) session.retryFailedSubscriptions();
      for (const query of [jobs, movements, collections, jobCosts]) query.retry();
    },
  };
}
