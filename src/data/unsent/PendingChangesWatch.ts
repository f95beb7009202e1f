import { hasPendingChanges, type UnsentWork } from '#/data/unsent/unsentWorkText';
import { sharedValue } from '#/kit/sharedValue';

interface WatchSurroundings {
  unsentWork(): UnsentWork;
  /** Both return what ends the listening. */
  listen(changed: () => void): () => void;
  onForeground(run: () => void): () => void;
  /** Finds out whether the phone's queue of writes is stuck. */
  check(): void;
  /** Completes when the phone isn't busy with its own lists. */
  idle(): Promise<void>;
}

const patience = 4000;
const firstCheck = 3000;
const betweenChecks = 30_000;

/** Decides when people are told that their work is still on the phone: not for the blink of a normal save. */
export class PendingChangesWatch {
  readonly shown = sharedValue(false);
  private showDelay: ReturnType<typeof setTimeout> | undefined;

  constructor(private readonly around: WatchSurroundings) {}

  /** Returns what ends the watch. */
  start(): () => void {
    const { check, listen, onForeground } = this.around;
    const first = setTimeout(check, firstCheck);
    const periodic = setInterval(check, betweenChecks);
    const endings = [listen(() => this.refreshBannerVisibility()), onForeground(check)];
    this.refreshBannerVisibility();
    return () => {
      clearTimeout(first);
      clearInterval(periodic);
      for (const end of endings) end();
      this.hide();
    };
  }

  private refreshBannerVisibility(): void {
    const work = this.around.unsentWork();
    if (!hasPendingChanges(work)) this.hide();
    else if (work.writesStuck) this.show();
    else if (!this.shown.get()) this.showDelay ??= this.showLater();
  }

  /** A busy phone comes late to the server's answer, and is no more off line than others. */
  private showLater() {
    const delay = setTimeout(async () => {
      await this.around.idle();
      if (this.showDelay === delay) this.show();
    }, patience);
    return delay;
  }

  private show(): void {
    this.endDelay();
    this.shown.set(true);
  }

  private hide(): void {
    this.endDelay();
    this.shown.set(false);
  }

  private endDelay(): void {
    clearTimeout(this.showDelay);
    this.showDelay = undefined;
  }
}
