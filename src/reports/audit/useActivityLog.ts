/*
 * Watches the newest log entries up to a limit that grows on request. Each answer carries the
 * limit it was asked with, which shows whether it was filled and whether a larger one is still
 * awaited.
 */
import { useState } from 'react';
import { BehaviorSubject, map, switchMap } from 'rxjs';
import { useAppState } from '#/account/appState';
import { watchActivityLog } from '#/data/businessQueries';
import { useWatch } from '#/data/useWatch';

/** The newest entries of the business; the older ones join them when they are asked for. */
export function useActivityLog(atFirst: number) {
  const { repository } = useAppState();
  // Created once, so the stream survives renders; a later atFirst has no effect.
  const [limits] = useState(() => new BehaviorSubject(atFirst));
  const [limit, setLimit] = useState(atFirst);
  const { value, error, retry } = useWatch(
    () =>
      limits.pipe(
        switchMap((most) => watchActivityLog(repository, most).pipe(map((entries) => ({ entries, most })))),
      ),
    [repository, limits],
  );

  function loadOlder() {
    setLimit(limit + 300);
    // switchMap drops the smaller watch for one that covers old and new entries together.
    limits.next(limit + 300);
  }
  return {
    entries: value?.entries,
    hasOlder: value !== undefined && value.entries.length >= value.most,
    isLoadingOlder: value !== undefined && value.most < limit,
    loadOlder,
    error,
    retry,
  };
}
