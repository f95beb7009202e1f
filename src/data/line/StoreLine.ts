import { Observable, Subscription } from 'rxjs';
import { afterWrites } from '#/data/line/afterWrites';
import { sumOf } from '#/kit/text/numbers';
import { saysOffline } from '#/platform/connection';

/** What a list in the line says of itself. */
export interface ShownList {
  /** A page shows it. */
  isWanted?: boolean | undefined;
  /** It has hundreds of records: beside another it would only take twice as long, so it takes all places. */
  isLong?: boolean | undefined;
}

interface Turn {
  list: ShownList;
  begin: () => void;
}

/** So many lists are on their way at a time. */
const together = 3;
const placesOf = ({ isLong }: ShownList) => (isLong ? together : 1);

/**
 * The phone's store works off one question after the other, and each of them may hold a thousand records: whoever asks
 * late waits for all before him, and so does what a person saves. Here the lists of a session wait for their turn:
 *
 * 1. Nobody begins while something is being saved.
 * 2. What a page asks for itself never waits. Until it has its answer, no list begins that no page shows.
 * 3. Lists that a page shows go before the others, else they go in the order of the calls.
 * 4. Three are on their way at a time, a long one alone. It comes in pieces, and each takes a turn of its own: a page may
 *    go in between, lists that nobody looks at may not.
 *
 * A turn ends with the first answer, or when nobody listens any more.
 */
export class StoreLine {
  private waiting: Turn[] = [];
  private readonly underway = new Set<Turn>();
  private readonly ofPages = new Set<Turn>();
  private isHeld = false;
  /** Whether the question that begins at this moment is a page's own. */
  asksForPage = false;

  /** Whoever asks now comes late. */
  get isBusy(): boolean {
    return this.waiting.length + this.underway.size > 0;
  }

  private next(): Turn | undefined {
    const shown = this.waiting.find(({ list }) => list.isWanted);
    const next = shown ?? (this.ofPages.size === 0 ? this.waiting[0] : undefined);
    const taken = sumOf([...this.underway], ({ list }) => placesOf(list));
    return next && taken + placesOf(next.list) <= together ? next : undefined;
  }

  /** Asks when its turn has come. `goesOn`: the next piece of a list that has begun. */
  inTurn<T>(list: ShownList, ask: () => Observable<T>, goesOn = false): Observable<T> {
    return this.follow(list, ask, (turn) => {
      if (goesOn) this.waiting.unshift(turn);
      else this.waiting.push(turn);
      this.askNext();
    });
  }

  /** For what a page asks for itself. */
  atOnce<T>(question: Observable<T>): Observable<T> {
    return this.follow(
      { isLong: true },
      () => question,
      (turn) => {
        this.ofPages.add(turn);
        turn.begin();
      },
    );
  }

  private follow<T>(list: ShownList, ask: () => Observable<T>, enter: (turn: Turn) => void): Observable<T> {
    return new Observable((listener) => {
      let patience: ReturnType<typeof setTimeout> | undefined;
      const end = () => {
        clearTimeout(patience);
        if (this.underway.delete(turn) || this.ofPages.delete(turn)) this.askNext();
      };
      const listening = new Subscription(() => {
        clearTimeout(patience);
        this.waiting = this.waiting.filter((one) => one !== turn);
        // A session ends list by list: none of its others may begin meanwhile.
        if (this.underway.delete(turn) || this.ofPages.delete(turn)) queueMicrotask(() => this.askNext());
      });
      const turn: Turn = {
        list,
        begin: () => {
          // What nobody answers, as without a connection, holds up the others no longer than this.
          patience = setTimeout(end, list.isLong && !saysOffline() ? 20_000 : 2_000);
          const before = this.asksForPage;
          this.asksForPage = this.ofPages.has(turn);
          const answers = ask().subscribe({
            next(value) {
              listener.next(value);
              end();
            },
            error(error) {
              end();
              listener.error(error);
            },
            complete() {
              end();
              listener.complete();
            },
          });
          this.asksForPage = before;
          listening.add(answers);
        },
      };
      enter(turn);
      return listening;
    });
  }

  private askNext(): void {
    if (this.isHeld) return;
    this.isHeld = true;
    afterWrites(() => {
      this.isHeld = false;
      for (let turn = this.next(); turn; turn = this.next()) {
        this.waiting.splice(this.waiting.indexOf(turn), 1);
        this.underway.add(turn);
        turn.begin();
      }
    });
  }
}

/** There is one store, and so one line: it outlives whoever signs in. */
export const storeLine = new StoreLine();
