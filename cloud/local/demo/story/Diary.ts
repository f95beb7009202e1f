type Event = () => void;

/** What happens when: events run in the order of their time, and write further ones into the diary. */
export class Diary {
  /** The latest first, so that the next one is taken from the end. */
  readonly #ahead: { time: number; event: Event }[] = [];
  now: Date;

  constructor(start: Date) {
    this.now = start;
  }

  at(time: Date, event: Event): void {
    const when = Math.max(time.getTime(), this.now.getTime());
    let low = 0;
    let high = this.#ahead.length;
    while (low < high) {
      const middle = (low + high) >> 1;
      if (this.#ahead[middle]!.time >= when) low = middle + 1;
      else high = middle;
    }
    // Before all of the same time, since those are taken first.
    while (low > 0 && this.#ahead[low - 1]!.time === when) low--;
    this.#ahead.splice(low, 0, { time: when, event });
  }

  /** What lies ahead then stays undone: that is the state of the firm today. */
  runUntil(end: Date): void {
    while (this.#ahead.length > 0 && this.#ahead.at(-1)!.time <= end.getTime()) {
      const { time, event } = this.#ahead.pop()!;
      this.now = new Date(time);
      event();
    }
    this.now = end;
  }
}
