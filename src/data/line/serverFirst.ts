import { catchError, concat, defer, filter, from, merge, type Observable, of, switchMap, timer } from 'rxjs';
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

/** For the figures of a home, of which there are many: while lists stand in the line, the phone's own waits there too. */
export const serverFirst = <T>(own: Observable<T>, askServer: () => Promise<T>): Observable<T> =>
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

/** For a page that somebody opens: where the phone takes longer than a moment, the server is asked too. */
export const serverMeanwhile = <T>(
  own: Observable<T>,
  askServer: () => Promise<T>,
  /** What the phone happens to have kept may be a part. */
  isAnswer: (found: T) => boolean = () => true,
): Observable<T> =>
  defer(() => {
    let hasAnswered = false;
    let isServers = false;
    const answers = own.pipe(
      filter((found) => {
        hasAnswered ||= isAnswer(found);
        return hasAnswered || !isServers || writesUnderway.get() > 0;
      }),
    );
    const meanwhile = timer(storeLine.isBusy ? 0 : 300).pipe(
      switchMap(async () => (hasAnswered ? undefined : whatServerKnows(askServer).catch(() => undefined))),
      filter((found) => {
        isServers = found !== undefined && !hasAnswered;
        return isServers;
      }),
    );
    return merge(answers, meanwhile as Observable<T>);
  });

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
