import { filter, from, Observable, Subscription, switchMap, take } from 'rxjs';
import { storeIsIdle } from '#/data/line/idle';
import { type ShownList, storeLine } from '#/data/line/StoreLine';
import type { ConfirmedList, FieldFilter, Question } from '#/data/query';
import { readPreference, writePreference } from '#/platform/preferences';

/** Ids are random letters and digits, so that about as many lie between each two of these. */
const cuts = ['5', 'A', 'N', 'a', 'i', 'r'];

function pieceOf(question: Question, number: number): Question {
  const bounds: FieldFilter[] = [
    ...(number > 0 ? [['__name__', '>=', cuts[number - 1]] as const] : []),
    ...(number < cuts.length ? [['__name__', '<', cuts[number]] as const] : []),
  ];
  return { ...question, filters: [...(question.filters ?? []), ...bounds] };
}

/** That the phone has had the list as one. Goes with the copy of the documents, as all notes of this beginning. */
const noteOf = ({ path, filters = [] }: Question) => `listeGeldi_tek_${path}_${JSON.stringify(filters)}`;

/**
 * A phone stores a thousand records for seconds, in which what a person saves has to wait. So the next piece of a long
 * list is asked for when the one before is there. The list itself takes no place in the line: its pieces would wait for it.
 *
 * For each piece the client looks through the whole collection again, on every day that follows. So once nobody waits
 * the phone gets the list as one too, and asks for that from then on.
 */
export const watchPieces = <T>(
  question: Question,
  watch: (question: Question) => Observable<ConfirmedList<T>>,
  list: ShownList,
): Observable<ConfirmedList<T>> =>
  new Observable((listener) => {
    const pieces: ConfirmedList<T>[] = [];
    const listening = new Subscription();
    let isOne = false;
    const follow = (number: number, ask: () => Observable<ConfirmedList<T>>) =>
      listening.add(
        storeLine.inTurn(list, ask, number > 0).subscribe({
          next(part) {
            if (isOne) return listener.next(part);
            const isFirst = !pieces[number];
            pieces[number] = part;
            if (isFirst && number < cuts.length) {
              follow(number + 1, () => watch(pieceOf(question, number + 1)));
            } else if (pieces.length > cuts.length) {
              listener.next(joined(pieces));
              if (isFirst) void keepAsOne();
            }
          },
          error: (error) => listener.error(error),
        }),
      );
    const keepAsOne = async () => {
      await storeIsIdle();
      if (listening.closed) return;
      const whole = storeLine
        .inTurn({ isLong: true }, () => watch(question))
        .pipe(
          filter(({ confirmed }) => confirmed),
          take(1),
        );
      const remember = () => writePreference(noteOf(question), true).catch(() => {});
      // Another day will do, too.
      listening.add(whole.subscribe({ next: remember, error: () => {} }));
    };
    follow(0, () =>
      from(readPreference(noteOf(question), false).catch(() => false)).pipe(
        switchMap((wasOne) => {
          isOne = wasOne;
          return watch(isOne ? question : pieceOf(question, 0));
        }),
      ),
    );
    return listening;
  });

const joined = <T>(pieces: ConfirmedList<T>[]): ConfirmedList<T> => ({
  records: pieces.flatMap(({ records }) => records),
  confirmed: pieces.every(({ confirmed }) => confirmed),
  get pending() {
    return new Set(pieces.flatMap(({ pending }) => [...pending]));
  },
});
