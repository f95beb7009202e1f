import {
  combineLatest,
  concatMap,
  defer,
  distinctUntilChanged,
  filter,
  map,
  type Observable,
  scan,
  startWith,
  switchMap,
  timer,
} from 'rxjs';
import { storeIsIdle } from '#/data/line/idle';
import { serverFirst } from '#/data/line/serverFirst';
import { type Question, type Read, readList, watchConfirmedList } from '#/data/query';
import { saysOffline } from '#/platform/connection';
import { readPreference, writePreference } from '#/platform/preferences';

export interface WholeList<T> {
  records: T[];
  /** False while the phone has only what it happened to keep: what that adds up to is no sum. */
  isComplete: boolean;
}

/** Changes the records of a list: a part stays a part. */
export const mapRecords = <From, To>(change: (records: From[]) => To[]) =>
  map(
    ({ records, isComplete }: WholeList<From>): WholeList<To> => ({ records: change(records), isComplete }),
  );

/** True when the server's answer isn't to be expected any more, as without a line. */
export const waitedLong = (): Observable<boolean> =>
  timer(saysOffline() ? 4000 : 10_000).pipe(
    // A busy phone may have the answer without having come to it.
    switchMap(storeIsIdle),
    map(() => true),
    startWith(false),
  );

/**
 * For what is added up. Waits for the server, then gives what the phone has. A slow line is no missing one: the
 * first time, years of records may take a while.
 */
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
  return combineLatest([list, waitedLong()]).pipe(
    filter(([{ isComplete }, late]) => isComplete || late),
    map(([found]) => found),
    distinctUntilChanged(),
  );
}

/** For `serverFirst` and `serverMeanwhile`. */
export const wholeFromServer =
  <T>(question: Question, read: Read<T>) =>
  async (): Promise<WholeList<T>> => ({
    records: await readList(question, read, 'pastStore'),
    isComplete: true,
  });

/** `watchWholeList` for what is only looked at: a phone that has just been opened works off other lists first. */
export const showWholeList = <T extends { id: string }>(
  question: Question,
  read: Read<T>,
): Observable<WholeList<T>> => serverFirst(watchWholeList(question, read), wholeFromServer(question, read));

/**
 * For a list that is asked for in the same way every day: once it came whole, the phone keeps it, and it is worth
 * adding up without a connection too.
 */
export const keptWhole = <T>(list: Observable<WholeList<T>>, key: string): Observable<WholeList<T>> =>
  defer(() => {
    const wasWhole = readPreference(key, false).catch(() => false);
    let isKnown = false;
    return list.pipe(
      concatMap(async (found) => {
        isKnown ||= await wasWhole;
        if (found.isComplete && !isKnown) {
          isKnown = true;
          writePreference(key, true).catch(() => {});
        }
        return { ...found, isComplete: isKnown };
      }),
    );
  });
