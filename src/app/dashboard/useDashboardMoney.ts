import { map, switchMap } from 'rxjs';
import { useAppState } from '#/account/appState';
import type { DateFrame } from '#/app/dashboard/period';
import { refreshTimes } from '#/app/dashboard/refreshTimes';
import { watchCompletedAppointmentsBetween } from '#/data/appointmentQueries';
import { watchCashEntriesBetween, watchCollectionsBetween } from '#/data/cashQueries';
import { watchJobsBetween } from '#/data/jobQueries';
import { sentQuotesCountAndTotal } from '#/data/quoteQueries';
import { useWatch } from '#/data/useWatch';
import { useWholeList } from '#/data/useWholeList';
import { loadStateOf } from '#/kit/loadState';

/** What the dashboard asks for itself: once a day, whatever period is shown. */
export function useDashboardMoney({ month, earliest, tomorrow }: DateFrame) {
  const { repository } = useAppState();
  const day = [repository, tomorrow.getTime()];
  const collections = useWholeList(() => watchCollectionsBetween(repository, earliest, tomorrow), day);
  const monthJobs = useWholeList(() => watchJobsBetween(repository, month, tomorrow), day);
  const monthCash = useWholeList(() => watchCashEntriesBetween(repository, month, tomorrow), day);
  const visits = useWholeList(() => watchCompletedAppointmentsBetween(repository, earliest, tomorrow), day);
  // Only the server can count all of them, and it tells of no change.
  const sentQuotes = useWatch(
    () =>
      refreshTimes.pipe(
        switchMap(() => sentQuotesCountAndTotal(repository)),
        map((found) => loadStateOf(found, true)),
      ),
    day,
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
