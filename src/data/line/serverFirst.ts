import { catchError, concat, defer, type Observable, of, switchMap } from 'rxjs';
import { within } from '#/data/cloudFailure';
import { writesUnderway } from '#/data/line/afterWrites';
import { storeLine } from '#/data/line/StoreLine';
import { somethingWaits } from '#/data/store';
import { saysOffline } from '#/platform/connection';

/**
 * For what a page only shows: while lists stand in the line, first the server's answer past the store. The phone's own,
 * which then follows each change, comes in its turn. Nobody may change what he sees of the first.
 */
export const serverFirst = <T>(own: Observable<T>, askServer: () => Promise<T>): Observable<T> =>
  defer(() => (storeLine.isBusy ? whatServerKnows(askServer) : of(undefined))).pipe(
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

/** Undefined while something of this phone waits to be sent: the server knows less than the phone then. */
async function whatServerKnows<T>(askServer: () => Promise<T>): Promise<T | undefined> {
  if (saysOffline() || writesUnderway.get() > 0 || (await somethingWaits())) return undefined;
  let hasSaved = false;
  const stop = writesUnderway.listen(() => {
    hasSaved = true;
  });
  const answer = await within(3, askServer()).finally(stop);
  return hasSaved ? undefined : answer;
}
