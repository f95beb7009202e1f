import { hasUnsentWork } from '#/data/pendingWrites';
import { photoQueue } from '#/data/photos/photoQueue';
import { reconnectStore } from '#/data/store';
import { localCloud } from '#/platform/deployment';

/**
 * After a long outage the database client waits up to a minute before it tries again. The server of one's own
 * business can be asked much sooner whether it is back.
 */
export function watchLocalCloud(): void {
  const cloud = localCloud();
  if (!cloud) return;
  let isAway = false;

  async function look() {
    const answers = await fetch(`${cloud}/saglik`, { signal: AbortSignal.timeout(5000) }).then(
      ({ ok }) => ok,
      () => false,
    );
    if (answers && isAway) {
      void reconnectStore();
      void photoQueue.runPhotoUploadPass({ force: true });
    }
    isAway = !answers;
  }

  async function follow() {
    if (!document.hidden) await look();
    setTimeout(follow, isAway || hasUnsentWork() ? 500 : 10_000);
  }
  void follow();
}
