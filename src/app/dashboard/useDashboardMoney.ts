import { useAppState } from '#/account/appState';
import { useQuery } from '#/account/useQuery';
import type { DateFrame } from '#/app/dashboard/period';
import { watchSentQuotesFigure } from '#/app/dashboard/watchSentQuotesFigure';
import { watchCompletedAppointmentsBetween } from '#/data/appointmentQueries';
import { watchCashEntriesBetween, watchCollectionsBetween } from '#/data/cashQueries';
import { watchJobsBetween } from '#/data/jobQueries';
import { onlyWhole } from '#/data/onlyWhole';
import { useWatch } from '#/data/useWatch';

/** What the dashboard asks for itself: once a day, whatever period is shown. */
export function useDashboardMoney({ month, earliest, tomorrow }: DateFrame) {
  const { repository, sentQuotes: latestSent } = useAppState();
  const collections = onlyWhole(useQuery(watchCollectionsBetween, earliest, tomorrow));
  const monthJobs = onlyWhole(useQuery(watchJobsBetween, month, tomorrow));
  const monthCash = onlyWhole(useQuery(watchCashEntriesBetween, month, tomorrow));
  const visits = onlyWhole(useQuery(watchCompletedAppointmentsBetween, earliest, tomorrow));
  const sentQuotes = useWatch(
    () => watchSentQuotesFigure(repository, latestSent),
    [repository, latestSent, tomorrow.getTime()],
  );
  return {
    collections: collections.state,
    monthJobs: monthJobs.state,
    monthCash: monthCash.state,
    completedVisits: visits.state,
    sentQuotes: sentQuotes.value ?? ({ phase: 'yukleniyor' } as const),
    reloadDashboardQueries() {
      for (const query of [collections, monthJobs, monthCash, visits, sentQuotes]) query.retry();
    },
  };
}
export type DashboardRecords = ReturnType<typeof useDashboardMoney>;
