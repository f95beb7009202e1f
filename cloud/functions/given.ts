import { isMap } from '#/model/record';
import { refusals } from '#cloud/functions/refusal';

/** Takes what the phone sent for one argument, or refuses the call. Nothing is guessed or converted. */
export type Argument<T> = (sent: unknown) => T;
export type Arguments = { [name: string]: Argument<unknown> };
export type ValuesOf<A extends Arguments> = { [K in keyof A]: ReturnType<A[K]> };

const argument =
  <T>(fits: (sent: unknown) => sent is T): Argument<T> =>
  (sent) => {
    if (fits(sent)) return sent;
    throw refusals.badRequest();
  };

const textUpTo = (most: number) =>
  argument((sent): sent is string => typeof sent === 'string' && sent.length <= most);
const oneOf = <const W extends string>(words: readonly W[]) =>
  argument((sent): sent is W => words.includes(sent as W));

export const given = {
  text: textUpTo(2000),
  textUpTo,
  /** Becomes part of a path, so it can't hold a slash. */
  id: argument((sent): sent is string => typeof sent === 'string' && /^[^/]{1,200}$/.test(sent) && !/^\.+$/.test(sent)),
  truth: argument((sent): sent is boolean => typeof sent === 'boolean'),
  whole: argument((sent): sent is number => Number.isSafeInteger(sent)),
  decimal: argument((sent): sent is number => Number.isFinite(sent)),
  oneOf,
  listOf:
    <T>(element: Argument<T>, most = 500): Argument<T[]> =>
    (sent) => {
      if (!Array.isArray(sent) || sent.length > most) throw refusals.badRequest();
      return sent.map(element);
    },
  map:
    <A extends Arguments>(parts: A): Argument<ValuesOf<A>> =>
    (sent) =>
      readArguments(parts, sent),
  /** A key that the phone may leave out. */
  optional:
    <T>(one: Argument<T>): Argument<T | undefined> =>
    (sent) =>
      sent == null ? undefined : one(sent),
};

export function readArguments<A extends Arguments>(parts: A, sent: unknown): ValuesOf<A> {
  if (!isMap(sent)) throw refusals.badRequest();
  return Object.fromEntries(
    Object.entries(parts).map(([name, take]) => [name, take(sent[name])]),
  ) as ValuesOf<A>;
}
