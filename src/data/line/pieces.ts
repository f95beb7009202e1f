import { Observable, Subscription } from 'rxjs';
import { type ShownList, storeLine } from '#/data/line/StoreLine';
import type { ConfirmedList, FieldFilter, Question } from '#/data/query';

/** Ids are random letters and digits, so that about as many lie between each two of these. */
const cuts = ['5', 'A', 'N', 'a', 'i', 'r'];

const boundsOf = (piece: number): FieldFilter[] => [
  ...(piece > 0 ? [['__name__', '>=', cuts[piece - 1]] as const] : []),
  ...(piece < cuts.length ? [['__name__', '<', cuts[piece]] as const] : []),
];

/**
 * A phone stores a thousand records for seconds, in which what a person saves has to wait. So the next piece of a long
 * list is asked for when the one before is there. The list itself takes no place in the line: its pieces would wait for it.
 */
export const watchPieces = <T>(
  question: Question,
  watch: (piece: Question) => Observable<ConfirmedList<T>>,
  list: ShownList,
): Observable<ConfirmedList<T>> =>
  new Observable((listener) => {
    const pieces: ConfirmedList<T>[] = [];
    const listening = new Subscription();
    const ask = (number: number) => {
      const piece = { ...question, filters: [...(question.filters ?? []), ...boundsOf(number)] };
      const found = storeLine.inTurn(list, () => watch(piece), number > 0);
      listening.add(
        found.subscribe({
          next(part) {
            const isFirst = !pieces[number];
            pieces[number] = part;
            if (isFirst && number < cuts.length) ask(number + 1);
            else if (pieces.length > cuts.length) listener.next(joined(pieces));
          },
          error: (error) => listener.error(error),
        }),
      );
    };
    ask(0);
    return listening;
  });

const joined = <T>(pieces: ConfirmedList<T>[]): ConfirmedList<T> => ({
  records: pieces.flatMap(({ records }) => records),
  confirmed: pieces.every(({ confirmed }) => confirmed),
  get pending() {
    return new Set(pieces.flatMap(({ pending }) => [...pending]));
  },
});
