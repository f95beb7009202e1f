import { deleteStorageObjectQuietly, downloadPhotoBytes } from '#/data/fileStore';
import {
  cachedPhotoBytes,
  cachePhotoBytes,
  forgetPhoto,
  readCachedPhoto,
  rememberPhotoBytes,
} from '#/data/photos/photoCaches';
import { photoQueue } from '#/data/photos/photoQueue';

/**
 * Keeps the photo on this phone until the file store has it, however long that takes. False when the phone can't
 * keep it: then `uploadPhotoBytes` has to bring it there while the page is open.
 */
export async function enqueuePhoto(
  path: string,
  bytes: Uint8Array<ArrayBuffer>,
  options: { unattached?: boolean } = {},
): Promise<boolean> {
  const isQueued = await photoQueue.enqueuePhoto(path, bytes, options);
  if (isQueued) rememberPhotoBytes(path, bytes);
  return isQueued;
}

/** From wherever the photo is nearest; null when it can't be had now. */
export async function loadPhotoBytes(path: string): Promise<Uint8Array<ArrayBuffer> | null> {
  const inMemory = cachedPhotoBytes(path);
  if (inMemory) return inMemory;
  const onPhone = (await photoQueue.readQueuedPhotoCopy(path)) ?? (await readCachedPhoto(path));
  const bytes = onPhone ?? (await downloadPhotoBytes(path).catch(() => null));
  if (!bytes) return null;
  rememberPhotoBytes(path, bytes);
  if (!onPhone) void cachePhotoBytes(path, bytes);
  return bytes;
}

/** Everywhere. A proof of finished work that still waits is delivered all the same. */
export async function deletePhoto(path: string): Promise<void> {
  forgetPhoto(path);
  if (!(await photoQueue.cancelQueuedPhoto(path))) await deleteStorageObjectQuietly(path);
}
