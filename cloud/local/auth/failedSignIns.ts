const allowed = 10;
const period = 5 * 60_000;

/** Slows down whoever guesses a password or a code: ten failures for one address, then a pause. */
export class FailedSignIns {
  /** Ordered by the last attempt, so that old addresses are found in front. */
  readonly #times = new Map<string, number[]>();

  constructor(private readonly now: () => number) {}

  /** Counts as failed until told otherwise: many attempts sent at once would all be let through if not. */
  begin(email: string): boolean {
    this.#forgetOld();
    const recent = this.#recent(email);
    if (recent.length >= allowed) return false;
    this.#times.delete(email);
    this.#times.set(email, [...recent, this.now()]);
    return true;
  }

  /** The password was right, but the code is still to come: earlier failures stay. */
  takeBack(email: string): void {
    this.#times.get(email)?.pop();
  }

  clear(email: string): void {
    this.#times.delete(email);
  }

  #recent(email: string): number[] {
    return (this.#times.get(email) ?? []).filter((time) => time > this.now() - period);
  }

  #forgetOld(): void {
    for (const email of this.#times.keys()) {
      if (this.#recent(email).length) return;
      this.#times.delete(email);
    }
  }
}
