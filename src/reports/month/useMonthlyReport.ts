import { of } from 'rxjs';
import { useAppState, useBusiness } from '#/account/appState';
import { useQuery } from '#/account/useQuery';
import { watchCashEntriesBetween, watchCollectionsBetween } from '#/data/cashQueries';
import { watchJobCostsBetween, watchJobsBetween } from '#/data/jobQueries';
import { onlyWhole } from '#/data/onlyWhole';
import { useLive } from '#/data/useLive';
import { useWatch } from '#/data/useWatch';
import { combinedLoadState } from '#/kit/loadState';
import { startOfMonth } from '#/kit/text/calendar';
import type { MonthPeriod } from '#/kit/text/periods';
import { useQuoteCosts } from '#/quotes/useQuoteCosts';
import { computeProfitFigures } from '#/reports/month/computeProfitFigures';

/** Everything that the report of a month is made of; follows each change. */
export function useMonthlyReport(period: MonthPeriod) {
  const session = useAppState();
  const { repository } = session;
  const { isletme } = useBusiness();
  const costs = useQuoteCosts();
  const { start, end } = period;
  const showsJobCosts = isletme && costs.seesCosts;

  const jobs = onlyWhole(useQuery(watchJobsBetween, start, end));
  const movements = onlyWhole(useQuery(watchCashEntriesBetween, start, end));
  const collections = onlyWhole(useQuery(watchCollectionsBetween, startOfMonth(start, -5), end));
  // One sum for all, and work by contract, say nowhere else what was used.
  const jobCosts = onlyWhole(
    useWatch(
      () =>
        showsJobCosts ? watchJobCostsBetween(repository, start, end) : of({ records: [], isComplete: true }),
      [repository, start, showsJobCosts],
    ),
  );
  const acceptedSales = useLive(session.salesToAddUp);
  const stockCards = useLive(session.activeStockCards);
  const sessionFailed = useLive(session.readErrorBanner) !== undefined;

  const month = combinedLoadState([jobs.state, movements.state, collections.state, jobCosts.state]);
  const hasFailed = month.phase === 'hata' || (!acceptedSales && sessionFailed);
  const costsAreKnown = sessionFailed || (stockCards !== undefined && session.quoteCosts.hasArrived);
  const isHere = month.phase === 'veri' && acceptedSales && costsAreKnown;
  return {
    hasFailed,
    report:
      !hasFailed && isHere
        ? {
            jobs: jobs.state.value!,
            collectionsOfHalfYear: collections.state.value!,
            figures: computeProfitFigures(
              period,
              {
                jobs: jobs.state.value!,
                collections: collections.state.value!.filter(({ tarih }) => tarih >= start),
                movements: movements.state.value!,
                acceptedSales: acceptedSales!,
                jobCosts: new Map(jobCosts.state.value!.map((one) => [one.isId, one])),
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
