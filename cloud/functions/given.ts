import { isMap } from '#/model/record';
import { isPossibleId } from '#cloud/functions/possibleId';
import { refusals } from '#cloud/functions/refusal';

/** Takes what the phone sent for one argument, or refuses the call. Nothing is guessed or converted. */
export interface Argument<T> {
  take(sent: unknown): T;
}
export type Arguments<A> = { [K in keyof A]: Argument<A[K]> };

const argument = <T>(fits: (sent: unknown) => sent is T): Argument<T> => ({
  take(sent) {
    if (fits(sent)) return sent;
    throw refusals.badRequest();
  },
});
const textUpTo = (most: number) =>
  argument((sent): sent is string => typeof sent === 'string' && sent.length <= most);

export const given = {
  text: textUpTo(2000),
  textUpTo,
  /** Becomes part of a path. */
  id: argument(
    (sent): sent is string => typeof sent === 'string' && sent.length <= 200 && isPossibleId(sent),
  ),
  truth: argument((sent): sent is boolean => typeof sent === 'boolean'),
  whole: argument((sent): sent is number => Number.isSafeInteger(sent)),
  /** A quantity. An endless one would stay in the stock for ever. */
  decimal: argument((sent): sent is number => typeof sent === 'number' && Math.abs(sent) <= 1e9),
  oneOf: <const W extends string>(words: readonly W[]) =>
    argument((sent): sent is W => words.includes(sent as W)),

  listOf: <T>(element: Argument<T>, most = 500): Argument<T[]> => ({
    take(sent) {
      if (!Array.isArray(sent) || sent.length > most) throw refusals.badRequest();
      return sent.map(element.take);
    },
  }),
  map: <A extends object>(parts: Arguments<A>): Argument<A> => ({
    take: (sent) => takeArguments(parts, sent),
  }),
  /** A key that the phone may leave out. */
  optional: <T>(one: Argument<T>): Argument<T | undefined> => ({
    take: (sent) => (sent == null ? undefined : one.take(sent)),
  }),
};

export function takeArguments<A extends object>(parts: Arguments<A>, sent: unknown): A {
  if (!isMap(sent)) throw refusals.badRequest();
  const values: Partial<A> = {};
  for (const name in parts) values[name] = parts[name].take(sent[name]);
  return values as A;
}
