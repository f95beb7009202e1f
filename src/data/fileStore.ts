import {
  connectStorageEmulator,
  deleteObject,
  getBytes,
  getMetadata,
  getStorage,
  ref,
  uploadBytes,
} from 'firebase/storage';
import { cloudApp } from '#/data/cloudApp';
import { cloudFailure, within } from '#/data/cloudFailure';
import { currentUserUid } from '#/data/currentUserUid';
import { cachePhotoBytes, rememberPhotoBytes } from '#/data/photos/photoCaches';
import { localCloud } from '#/platform/deployment';

const files = getStorage(cloudApp);
// The queue knows better than this client when to try again.
files.maxUploadRetryTime = 1000;
files.maxOperationRetryTime = 1000;

const local = localCloud();
if (local) {
  const { protocol, hostname, port } = new URL(local);
  connectStorageEmulator(files, hostname, Number(port || (protocol === 'https:' ? 443 : 80)));
  // That call knows servers without TLS only.
  Object.assign(files, { _protocol: protocol.slice(0, -1) });
}

/** Job and document photos are never larger. */
export const largestPhoto = 1_536_000;
/** A connection that died without a word would hold up every photo behind this one. */
const longestUpload = 300;

const photoUploadMetadata = (uid: string | null) => ({
  contentType: 'image/jpeg',
  customMetadata: uid ? { yukleyen: uid } : undefined,
});

export async function uploadPhotoBytes(path: string, bytes: Uint8Array<ArrayBuffer>): Promise<void> {
  const metadata = photoUploadMetadata(currentUserUid.get());
  await within(longestUpload, uploadBytes(ref(files, path), bytes, metadata));
  rememberPhotoBytes(path, bytes);
  void cachePhotoBytes(path, bytes);
}

/** With a size: whether it is this photo, not an older one that had the same place. */
export async function photoExistsInStorage(path: string, size?: number): Promise<boolean> {
  try {
    const stored = await getMetadata(ref(files, path));
    return size === undefined || stored.size === size;
  } catch (error) {
    if (cloudFailure(error)?.code === 'object-not-found') return false;
    throw error;
  }
}

export const deleteStorageObjectQuietly = (path: string): Promise<void> =>
  deleteObject(ref(files, path)).catch(() => {});

export const downloadPhotoBytes = async (path: string) =>
  new Uint8Array(await getBytes(ref(files, path), largestPhoto));
