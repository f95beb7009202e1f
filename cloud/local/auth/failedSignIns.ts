import { placeOf } from '#cloud/functions/placeOf';
import { limits } from '#cloud/local/limits';

const { period, byOne, forName, fromDevice, codes, codePause } = limits.failures;

/** Whose sign-in is tried, and from where. */
export interface Attempt {
  email: string;
  device: string;
}
const pairOf = ({ device, email }: Attempt) => `${placeOf(device)} ${email}`;

/**
 * Slows down whoever guesses passwords and codes. What others try from elsewhere doesn't keep a person out where he
 * has signed in before.
 */
export class FailedSignIns {
  /** Ordered by the last attempt, so that old ones are found in front. */
  readonly #times = new Map<string, number[]>();
  /** Where people have got in since the server started. */
  readonly #known = new Set<string>();
  readonly #wrongCodes = new Map<string, { count: number; last: number }>();

  constructor(private readonly now: () => number) {}

  /** Counts as failed until told otherwise: many attempts sent at once would all be let through if not. */
  begin(attempt: Attempt): boolean {
    this.#forgetOld();
    const counted = this.#countsOf(attempt);
    if (counted.some(([key, most]) => this.#recent(key).length >= most)) return false;
    for (const [key] of counted) {
      const recent = this.#recent(key);
      this.#times.delete(key);
      this.#times.set(key, [...recent, this.now()]);
    }
    return true;
  }

  /** Whether a code may be tried. Its sender knows the password, and can't go on for ever. */
  beginCode(attempt: Attempt): boolean {
    const pair = pairOf(attempt);
    const key = this.#known.has(pair) ? pair : attempt.email;
    const { count, last } = this.#wrongCodes.get(key) ?? { count: 0, last: 0 };
    if (count >= codes && last > this.now() - codePause) return false;
    if (!this.begin(attempt)) return false;
    this.#wrongCodes.set(key, { count: count + 1, last: this.now() });
    if (count + 1 === codes) {
      console.warn(
        `${codes} wrong codes in a row for ${attempt.email}: somebody else may know the password.`,
      );
    }
    return true;
  }

  /** What was tried was right. Earlier failures stay: a code may still have to come. */
  takeBack(attempt: Attempt): void {
    for (const [key] of this.#countsOf(attempt)) this.#times.get(key)?.pop();
  }

  /** The person has got in. */
  forgive(attempt: Attempt): void {
    const pair = pairOf(attempt);
    this.#times.delete(pair);
    for (const key of [pair, attempt.email]) this.#wrongCodes.delete(key);
    this.#known.add(pair);
  }

  #countsOf(attempt: Attempt): [key: string, most: number][] {
    const pair = pairOf(attempt);
    const own: [string, number] = [pair, byOne];
    // A whole office can have one address.
    if (this.#known.has(pair)) return [own];
    return [own, [placeOf(attempt.device), fromDevice], [attempt.email, forName]];
  }

  #recent(key: string): number[] {
    return (this.#times.get(key) ?? []).filter((time) => time > this.now() - period);
  }

  #forgetOld(): void {
    for (const key of this.#times.keys()) {
      if (this.#recent(key).length) return;
      this.#times.delete(key);
    }
  }
}
