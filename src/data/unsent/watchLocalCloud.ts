import { hasUnsentWork } from '#/data/pendingWrites';
import { photoQueue } from '#/data/photos/photoQueue';
import { reconnectStore } from '#/data/store';
import { clamp } from '#/kit/text/clamp';
import { localCloud } from '#/platform/deployment';

const unhurried = 10_000;

/**
 * After a long outage the database client waits up to a minute before it tries again. The server of one's own
 * business can be asked much sooner whether it is back.
 */
export function watchLocalCloud(): void {
  const cloud = localCloud();
  if (!cloud) return;
  let awaySince: number | undefined;

  async function look() {
    const answers = await fetch(`${cloud}/saglik`, { signal: AbortSignal.timeout(5000) }).then(
      ({ ok }) => ok,
      () => false,
    );
    if (answers && awaySince) {
      void reconnectStore();
      void photoQueue.runPhotoUploadPass({ force: true });
    }
    awaySince = answers ? undefined : (awaySince ?? Date.now());
  }

  function nextWait(): number {
    // A phone may be out of the workshop's network all day: that mustn't cost its battery.
    if (awaySince) return clamp((Date.now() - awaySince) / 100, 500, unhurried);
    return hasUnsentWork() ? 500 : unhurried;
  }

  async function follow() {
    if (!document.hidden) await look();
    setTimeout(follow, nextWait());
  }
  void follow();
}
