import { currentUserUid } from '#/data/currentUserUid';
import { storeIsIdle } from '#/data/line/idle';
import { checkUnconfirmedWrites, pendingWritesCounter, unconfirmedWritesFlag } from '#/data/pendingWrites';
import { photoQueue } from '#/data/photos/photoQueue';
import { PendingChangesWatch } from '#/data/unsent/PendingChangesWatch';
import type { UnsentWork } from '#/data/unsent/unsentWorkText';
import { useSharedValue } from '#/kit/sharedValue';
import { onForeground } from '#/platform/lifecycle';

const unsentWork = (): UnsentWork => ({
  writes: pendingWritesCounter.get(),
  writesStuck: unconfirmedWritesFlag.get(),
  photos: photoQueue.countPendingPhotosOfUser(),
  refusedPhotos: photoQueue.countRefusedPhotosOfUser(),
});

export function useUnsentWork(): UnsentWork {
  useSharedValue(pendingWritesCounter);
  useSharedValue(unconfirmedWritesFlag);
  useSharedValue(photoQueue.tasks);
  useSharedValue(currentUserUid);
  return unsentWork();
}

export const pendingChangesWatch = new PendingChangesWatch({
  unsentWork,
  listen(changed) {
    const sources = [pendingWritesCounter, unconfirmedWritesFlag, photoQueue.tasks, currentUserUid];
    const endings = sources.map((source) => source.listen(changed));
    return () => {
      for (const end of endings) end();
    };
  },
  onForeground,
  check: checkUnconfirmedWrites,
  idle: storeIsIdle,
});
