import { catchError, type Observable, of } from 'rxjs';

/** For what only adds to a list: should it fail, the list comes without it. */
export const orElse = <T, F>(source: Observable<T>, instead: F): Observable<T | F> =>
  source.pipe(catchError(() => of(instead)));

export const byId = <T extends { id: string }>(records: readonly T[]): ReadonlyMap<string, T> =>
  new Map(records.map((one) => [one.id, one]));
