import { PhotoDiskCache } from '#/data/photos/PhotoDiskCache';
import { photoCacheFolder } from '#/platform/files';

const mostInMemory = 40;
const photoMemoryCache = new Map<string, Uint8Array<ArrayBuffer>>();
const diskCache = new PhotoDiskCache(photoCacheFolder);

/** At once or not at all: what a page can show in its first picture. */
export const cachedPhotoBytes = (path: string) => photoMemoryCache.get(path);

export function rememberPhotoBytes(path: string, bytes: Uint8Array<ArrayBuffer>): void {
  photoMemoryCache.delete(path);
  photoMemoryCache.set(path, bytes);
  if (photoMemoryCache.size > mostInMemory) photoMemoryCache.delete(photoMemoryCache.keys().next().value!);
}

export const cachePhotoBytes = (path: string, bytes: Uint8Array) => diskCache.write(path, bytes);
export const readCachedPhoto = (path: string) => diskCache.read(path);

export function forgetPhoto(path: string): void {
  photoMemoryCache.delete(path);
  void diskCache.removeCachedPhoto(path);
}

/** The next person on this phone doesn't see what the last one saw. */
export async function clearPhotoCaches(): Promise<void> {
  photoMemoryCache.clear();
  await diskCache.clear();
}
