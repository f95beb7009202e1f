import { catchError, type Observable, of } from 'rxjs';
import { cloudFailure, NeverRead } from '#/data/cloudFailure';

/**
 * For what only adds to a list: should it fail, the list comes without it. Asked again from here, `watchList` gives an
 * empty list in place of `NeverRead`.
 */
export const orElse = <T, F>(source: Observable<T>, instead: F): Observable<T | F> =>
  source.pipe(catchError((error, again) => (error instanceof NeverRead ? again : of(instead))));

/** For what somebody may no longer see; any other failure goes on to whoever watches, and he asks again. */
export const ifRefused = <T, F>(source: Observable<T>, instead: F): Observable<T | F> =>
  source.pipe(
    catchError((error) => {
      if (cloudFailure(error)?.code !== 'permission-denied') throw error;
      return of(instead);
    }),
  );

export const byId = <T extends { id: string }>(records: readonly T[]): ReadonlyMap<string, T> =>
  new Map(records.map((one) => [one.id, one]));
