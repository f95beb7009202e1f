import { useMemo } from 'react';
import { BehaviorSubject, map, merge, throttleTime, timer } from 'rxjs';
import { useAppState } from '#/account/appState';
import type { SessionState } from '#/account/SessionState';
import { useLive } from '#/data/useLive';

/**
 * What a page makes of many lists of the session, and of the time. After signing in two dozen of them arrive one
 * after the other: it is worked out once for those that come together. `work` must be the same function each time.
 */
export function useSessionWork<T>(work: (session: SessionState, now: Date) => T): T | undefined {
  const session = useAppState();
  const results = useMemo(() => {
    const lists = Object.values(session).filter((value) => value instanceof BehaviorSubject);
    return merge(timer(0, 60_000), ...lists).pipe(
      throttleTime(500, undefined, { leading: true, trailing: true }),
      map(() => work(session, new Date())),
    );
  }, [session, work]);
  return useLive(results);
}
