import type { Auth } from 'firebase/auth';
import { currentUserUid } from '#/data/currentUserUid';
import { pendingWritesCounter } from '#/data/pendingWrites';
import { clearPhotoCaches } from '#/data/photos/photoCaches';
import { photoQueue } from '#/data/photos/photoQueue';
import { onForeground } from '#/platform/lifecycle';

const betweenKicks = 30_000;
let started = false;

/** Wakes the photo queue whenever its photos may have a better chance than before. */
export function startPhotoServices(signInClient: Auth): void {
  if (started) return;
  started = true;
  void photoQueue.ensurePhotoQueueLoaded();

  signInClient.onAuthStateChanged((person) => {
    currentUserUid.set(person?.uid ?? null);
    if (person) void photoQueue.runPhotoUploadPass({ force: true, refusedToo: true });
    else clearPhotoCaches().catch((error) => console.error('Fotoğraf önbelleği silinemedi: ', error));
  });
  onForeground(() => void photoQueue.runPhotoUploadPass({ force: true }));
  kickWhenWritesArrive();
}

/** The last change has just reached the server, so there is a connection. */
function kickWhenWritesArrive(): void {
  let before = pendingWritesCounter.get();
  let lastKick = Number.NEGATIVE_INFINITY;
  pendingWritesCounter.listen(() => {
    const now = pendingWritesCounter.get();
    const haveArrived = before > 0 && now === 0;
    before = now;
    if (!haveArrived || !photoQueue.countPendingPhotosOfUser() || Date.now() - lastKick <= betweenKicks)
      return;
    lastKick = Date.now();
    void photoQueue.runPhotoUploadPass({ force: true });
  });
}
