import {
  catchError,
  concat,
  defer,
  filter,
  from,
  map,
  merge,
  type Observable,
  of,
  switchMap,
  tap,
  timer,
} from 'rxjs';
import { within } from '#/data/cloudFailure';
import { keptBeginning } from '#/data/KeptWrites';
import { writesUnderway } from '#/data/line/afterWrites';
import { storeLine } from '#/data/line/StoreLine';
import { earlierChangesWait } from '#/data/store';
import { saysOffline } from '#/platform/connection';
import { preferenceKeys } from '#/platform/preferences';

// For what a page only shows, the server's answer past the store: a phone that has just been opened works off other
// lists first, and one with the records of many years takes seconds for each question. The phone's own answer, which
// then follows each change, always has the last word. Nobody may change what he sees of the first.

interface FoundList {
  records: { id: string }[];
  /** False while the phone has only what it happened to keep; undefined while that isn't worth a look. */
  isComplete: boolean | undefined;
}

/** For the figures of a home, of which there are many: while lists stand in the line, the phone's own waits there too. */
export const serverFirst = <Found extends FoundList>(
  own: Observable<Found>,
  askServer: () => Promise<Found>,
): Observable<Found> =>
  defer(() => {
    if (!storeLine.isBusy) return serverMeanwhile(own, askServer);
    return from(whatServerKnows(askServer)).pipe(
      catchError(() => of(undefined)),
      switchMap((answer) =>
        answer === undefined
          ? own
          : concat(
              of(answer),
              storeLine.inTurn({ isWanted: true }, () => own),
            ),
      ),
    );
  });

/**
 * For a page that somebody opens: where the phone takes longer than a moment, the server is asked too. What the phone
 * happened to keep, from yesterday perhaps, never takes the place of its answer; only what changes meanwhile is put in.
 */
export const serverMeanwhile = <Found extends FoundList>(
  own: Observable<Found>,
  askServer: () => Promise<Found>,
): Observable<Found> =>
  defer(() => {
    let phones: Found | undefined;
    let servers: Found | undefined;
    let hasAll = false;
    const answers = own.pipe(
      map((found) => {
        hasAll ||= found.isComplete === true;
        if (servers && !hasAll) {
          phones ??= found;
          return { ...servers, records: withChanges(servers, phones, found) };
        }
        phones = found;
        return found;
      }),
    );
    const meanwhile = timer(storeLine.isBusy ? 0 : 300).pipe(
      switchMap(async () =>
        phones?.isComplete === undefined ? whatServerKnows(askServer).catch(() => undefined) : undefined,
      ),
      filter((found) => found !== undefined && !hasAll),
      tap((found) => {
        servers = found;
      }),
    );
    return merge(answers, meanwhile as Observable<Found>);
  });

/** A record that nobody touched is the same object in the phone's next answer. */
function withChanges({ records }: FoundList, { records: before }: FoundList, { records: now }: FoundList) {
  const known = new Set(before);
  const changed = now.filter((one) => !known.has(one));
  if (changed.length === 0 && now.length === before.length) return records;
  const stays = new Set(now.map(({ id }) => id));
  const replaced = new Set([...changed, ...before.filter(({ id }) => !stays.has(id))].map(({ id }) => id));
  return [...changed, ...records.filter(({ id }) => !replaced.has(id))];
}

/** Undefined while something of this phone waits to be sent: the server knows less than the phone then. */
async function whatServerKnows<T>(askServer: () => Promise<T>): Promise<T | undefined> {
  if (saysOffline() || (await somethingWaits())) return undefined;
  let hasSaved = false;
  const stop = writesUnderway.listen(() => {
    hasSaved = true;
  });
  const answer = await within(3, askServer()).finally(stop);
  return hasSaved ? undefined : answer;
}

/** Notes tell of the other tabs. The client's own queue would answer only when it has worked off its lists. */
const somethingWaits = async () =>
  writesUnderway.get() > 0 || (await preferenceKeys(keptBeginning)).length > 0 || earlierChangesWait();
