import { type DependencyList, useEffect, useMemo, useReducer, useState } from 'react';
import type { Observable } from 'rxjs';
import { NeverRead } from '#/data/cloudFailure';
import { storeLine } from '#/data/line/StoreLine';

export interface Watched<T> {
  /** Undefined until the first result; stays when the query fails later. */
  value: T | undefined;
  error: unknown;
  /** "Yeniden dene" */
  retry: () => void;
}

/**
 * A query that belongs to one page. Most are asked with `useQuery`; here the page says itself what they depend on,
 * for one that is asked under a condition:
 *
 *     const jobs = useWatch(() => (seesJobs ? watchJobs(repository) : EMPTY), [repository, seesJobs]);
 */
export function useWatch<T>(watch: () => Observable<T>, dependencies: DependencyList): Watched<T> {
  const [attempt, retry] = useReducer((count: number) => count + 1, 0);
  const live = useMemo(() => ({ watch }), dependencies);
  const [latest, setLatest] = useState<{ of: unknown; value?: T; error?: unknown }>({ of: live });

  useEffect(() => {
    let again: ReturnType<typeof setTimeout> | undefined;
    const subscription = storeLine.atOnce(live.watch()).subscribe({
      next: (value) => setLatest({ of: live, value }),
      error(error) {
        // The device tells of a connection before the client has one, so that is no moment to ask again.
        if (error instanceof NeverRead) again = setTimeout(retry, 3_000);
        else console.error('Dinleme hatası: ', error);
        setLatest((before) => (before.of === live ? { ...before, error } : { of: live, error }));
      },
    });
    return () => {
      clearTimeout(again);
      subscription.unsubscribe();
    };
  }, [live, attempt]);

  // What was found for another customer isn't shown for this one, not even for a moment.
  const { value, error } = latest.of === live ? latest : {};
  return { value, error, retry };
}
