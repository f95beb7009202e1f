import {
  combineLatest,
  distinctUntilChanged,
  filter,
  map,
  type Observable,
  scan,
  startWith,
  timer,
} from 'rxjs';
import { type Question, type Read, watchConfirmedList } from '#/data/query';

export interface WholeList<T> {
  records: T[];
  /** False while the phone has only what it happened to keep: what that adds up to is no sum. */
  isComplete: boolean;
}

/** The same list with its records changed: a part stays a part. */
export const mapRecords = <From, To>(change: (records: From[]) => To[]) =>
  map(
    ({ records, isComplete }: WholeList<From>): WholeList<To> => ({ records: change(records), isComplete }),
  );

/** For what is added up. Waits a moment for the server, then gives what the phone has. */
export function watchWholeList<T>(question: Question, read: Read<T>): Observable<WholeList<T>> {
  const list = watchConfirmedList(question, read).pipe(
    // What was complete once stays so when the connection goes.
    scan(
      (before: WholeList<T>, { records, confirmed }) => ({
        records,
        isComplete: before.isComplete || confirmed,
      }),
      { records: [], isComplete: false },
    ),
  );
  const waitedLong = timer(4000).pipe(
    map(() => true),
    startWith(false),
  );
  return combineLatest([list, waitedLong]).pipe(
    filter(([{ isComplete }, late]) => isComplete || late),
    map(([found]) => found),
    distinctUntilChanged(),
  );
}
