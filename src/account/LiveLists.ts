import { BehaviorSubject, type Observable, Subscription } from 'rxjs';
import { cloudFailure } from '#/data/cloudFailure';
import { type ShownList, storeLine } from '#/data/line/StoreLine';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';

const retrying = 'Bazı kayıtlar okunamadı; yeniden deneniyor.';
const givenUp =
  'Bazı kayıtlar okunamadı. İnterneti kontrol edip yeniden dene; düzelmezse destek hattına yaz.';

/** A refusal or a missing index doesn't go away by asking again. */
const isHopeless = (error: unknown) =>
  ['permission-denied', 'failed-precondition'].includes(cloudFailure(error)?.code ?? '');

interface FollowedList extends ShownList {
  /** Nothing in it waits for anybody. */
  isOnlyAddedUp?: boolean | undefined;
}

interface FailedList {
  /** Failures since the last good result. */
  failures: number;
  /** Undefined while a new attempt runs. */
  restart: (() => void) | undefined;
}

/** Keeps the lists of a session alive: a failed one is asked for again three times, then when the person says so. */
export class LiveLists {
  /** Stands above lists that may be incomplete; undefined while all are well. */
  readonly readErrorBanner = new BehaviorSubject<string | undefined>(undefined);
  /** Every list in which something can wait has answered once: before that nobody can say that nothing does. */
  readonly haveAnswered = new BehaviorSubject(false);
  private readonly subscriptions = new Subscription();
  private readonly unanswered = new Set<string>();
  private readonly failed = new Map<string, FailedList>();
  private lastSaid = 0;

  /** Each waits for its turn; a long one sees to that itself, piece by piece. */
  listenWithRetry<T>(
    name: string,
    source: () => Observable<T>,
    take: (value: T) => void,
    list: FollowedList = {},
  ): void {
    if (this.subscriptions.closed) return;
    if (!this.haveAnswered.value && !list.isOnlyAddedUp) this.unanswered.add(name);
    const listening = (list.isLong ? source() : storeLine.inTurn(list, source)).subscribe({
      next: (value) => {
        if (this.failed.delete(name) && this.failed.size === 0) this.readErrorBanner.next(undefined);
        take(value);
        this.answered(name);
      },
      error: (error) => {
        console.error(`Dinleme hatası (${name}): `, error);
        this.fail(name, error, () => this.listenWithRetry(name, source, take, list));
      },
    });
    this.subscriptions.add(listening);
  }

  /** "Yeniden dene" */
  retryFailedSubscriptions(): void {
    const restarts = [...this.failed.values()].flatMap(({ restart }) => restart ?? []);
    if (this.subscriptions.closed || restarts.length === 0) return;
    for (const list of this.failed.values()) Object.assign(list, { failures: 0, restart: undefined });
    this.readErrorBanner.next(undefined);
    for (const restart of restarts) restart();
  }

  stop(): void {
    this.subscriptions.unsubscribe();
  }

  private fail(name: string, error: unknown, restart: () => void): void {
    if (this.subscriptions.closed) return;
    const failures = (this.failed.get(name)?.failures ?? 0) + 1;
    this.failed.set(name, { failures, restart });
    const goesOn = failures <= 3 && !isHopeless(error);
    this.say(goesOn ? retrying : givenUp, !goesOn);
    if (!goesOn) {
      this.answered(name);
      return;
    }
    setTimeout(() => {
      const list = this.failed.get(name);
      // Meanwhile the person may have asked for it himself.
      if (this.subscriptions.closed || list?.restart !== restart) return;
      list.restart = undefined;
      restart();
    }, 10_000);
  }

  /** Also a list that was given up: the banner tells of it, and the others needn't wait for ever. */
  private answered(name: string): void {
    if (this.unanswered.delete(name) && this.unanswered.size === 0) this.haveAnswered.next(true);
  }

  private say(text: string, atOnce: boolean): void {
    this.readErrorBanner.next(text);
    if (!atOnce && Date.now() - this.lastSaid <= 30_000) return;
    this.lastSaid = Date.now();
    showSnackMessage(text);
  }
}
