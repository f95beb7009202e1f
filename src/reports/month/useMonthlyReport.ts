import { of } from 'rxjs';
import { useAppState, useBusiness } from '#/account/appState';
import { watchCashEntriesBetween, watchCollectionsBetween } from '#/data/cashQueries';
import { watchJobCostsBetween, watchJobsBetween } from '#/data/jobQueries';
import { useLive } from '#/data/useLive';
import { useWholeList } from '#/data/useWholeList';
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

  const jobs = useWholeList(() => watchJobsBetween(repository, start, end), [repository, start]);
  const movements = useWholeList(() => watchCashEntriesBetween(repository, start, end), [repository, start]);
  const collections = useWholeList(
    () => watchCollectionsBetween(repository, startOfMonth(start, -5), end),
    [repository, start],
  );
  // Without them the lines' own costs have to do.
  const jobCosts = useWholeList(
    () =>
      showsJobCosts ? watchJobCostsBetween(repository, start, end) : of({ records: [], isComplete: true }),
    [repository, start, showsJobCosts],
  );
  const acceptedSales = useLive(session.acceptedSales);
  const stockCards = useLive(session.activeStockCards);
  const sessionFailed = useLive(session.readErrorBanner) !== undefined;

  const money = combinedLoadState([jobs.state, movements.state, collections.state]);
  const hasFailed = money.phase === 'hata' || (!acceptedSales && sessionFailed);
  const costsAreKnown = jobCosts.state.phase !== 'yukleniyor' && (stockCards || sessionFailed);
  const isHere = money.phase === 'veri' && acceptedSales && costsAreKnown;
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
                jobCosts: new Map(jobCosts.state.value?.map((one) => [one.isId, one])),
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
