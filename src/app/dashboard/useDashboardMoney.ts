import { map, switchMap } from 'rxjs';
import { useAppState } from '#/account/appState';
import type { DateFrame } from '#/app/dashboard/period';
import { refreshTimes } from '#/app/dashboard/refreshTimes';
import { watchCompletedAppointmentsBetween } from '#/data/appointmentQueries';
import { watchCashEntriesBetween, watchCollectionsBetween } from '#/data/cashQueries';
import { watchJobsBetween } from '#/data/jobQueries';
import { sentQuotesCountAndTotal } from '#/data/quoteQueries';
import { useWatch, type Watched } from '#/data/useWatch';
import { type LoadState, loadStateFromSnapshot, loadStateOf } from '#/kit/loadState';

const stateOf = <T>({ value, error }: Watched<T>): LoadState<T> =>
  loadStateFromSnapshot({ error, list: value });

/** What the dashboard asks for itself: once a day, whatever period is shown. */
export function useDashboardMoney({ month, earliest, tomorrow }: DateFrame) {
  const { repository } = useAppState();
  const day = [repository, tomorrow.getTime()];
  const collections = useWatch(() => watchCollectionsBetween(repository, earliest, tomorrow), day);
  const monthJobs = useWatch(() => watchJobsBetween(repository, month, tomorrow), day);
  const monthCash = useWatch(() => watchCashEntriesBetween(repository, month, tomorrow), day);
  const visits = useWatch(() => watchCompletedAppointmentsBetween(repository, earliest, tomorrow), day);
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
    collections: stateOf(collections),
    monthJobs: stateOf(monthJobs),
    monthCash: stateOf(monthCash),
    completedVisits: stateOf(visits),
    sentQuotes: sentQuotes.value ?? ({ phase: 'yukleniyor' } as const),
    reload() {
      for (const query of [collections, monthJobs, monthCash, visits, sentQuotes]) query.retry();
    },
  };
}
export type DashboardRecords = ReturnType<typeof useDashboardMoney>;
