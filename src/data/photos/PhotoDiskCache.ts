import { microsecondsNow } from '#/data/photos/photoPaths';
import { fromBase64, toBase64 } from '#/platform/base64';
import type { PrivateFolder } from '#/platform/files';

const mostPhotos = 60;
const mostBytes = 20 * 1024 * 1024;

interface CachedPhoto {
  name: string;
  size: number;
}

/**
 * Photos that were seen on this phone, for the next time without a connection. The files' names say all there is
 * to know about them, so nothing else has to be kept, and the phone may empty the folder whenever it likes.
 */
export class PhotoDiskCache {
  /** By the photo's path, the oldest file first. */
  private readonly photos = new Map<string, CachedPhoto>();
  private totalBytes = 0;
  private loading: Promise<void> | undefined;

  constructor(private readonly folder: PrivateFolder) {}

  /** Never fails: a photo that can't be cached is downloaded again. A cached one isn't written again. */
  async write(path: string, bytes: Uint8Array): Promise<void> {
    const size = bytes.length;
    if (size < 1 || size > mostBytes) return;
    await this.loadPhotoCacheIndexOnce();
    if (this.photos.has(path)) return;
    const name = photoCacheFileName(microsecondsNow(), size, path);
    try {
      await this.folder.writeAtomic(name, bytes);
    } catch (error) {
      console.error('Fotoğraf önbelleğe yazılamadı: ', error);
      return;
    }
    if (this.photos.has(path)) return this.deleteFile(name);
    this.add(path, { name, size });
    await this.enforcePhotoCacheLimits();
  }

  /** Null when the photo isn't here, or no longer. */
  async read(path: string): Promise<Uint8Array<ArrayBuffer> | null> {
    await this.loadPhotoCacheIndexOnce();
    const photo = this.photos.get(path);
    if (!photo) return null;
    try {
      const bytes = await this.folder.read(photo.name);
      if (bytes?.length) return bytes;
      await this.evict(path);
    } catch {
      // Readable again some other time, or downloaded.
    }
    return null;
  }

  async removeCachedPhoto(path: string): Promise<void> {
    await this.loadPhotoCacheIndexOnce();
    await this.evict(path);
  }

  async clear(): Promise<void> {
    await this.loadPhotoCacheIndexOnce();
    for (const path of [...this.photos.keys()]) await this.evict(path);
  }

  private loadPhotoCacheIndexOnce(): Promise<void> {
    this.loading ??= this.loadIndex();
    return this.loading;
  }

  private async loadIndex(): Promise<void> {
    try {
      const names = await this.folder.list();
      const files = names.map((name) => ({ name, photo: parsePhotoCacheFileName(name) }));
      for (const { name, photo } of files) if (!photo) void this.deleteFile(name);
      const known = files.flatMap(({ name, photo }) => (photo ? [{ name, ...photo }] : []));
      for (const { path, name, size } of known.sort((a, b) => a.microseconds - b.microseconds)) {
        void this.evict(path);
        this.add(path, { name, size });
      }
      await this.enforcePhotoCacheLimits();
    } catch (error) {
      console.error('Fotoğraf önbelleği okunamadı: ', error);
    }
  }

  private add(path: string, photo: CachedPhoto): void {
    this.photos.set(path, photo);
    this.totalBytes += photo.size;
  }

  /** The oldest written goes first; reading doesn't make a photo newer. */
  private async enforcePhotoCacheLimits(): Promise<void> {
    while (this.photos.size > mostPhotos || this.totalBytes > mostBytes) {
      await this.evict(this.photos.keys().next().value!);
    }
  }

  private async evict(path: string): Promise<void> {
    const photo = this.photos.get(path);
    if (!photo) return;
    this.photos.delete(path);
    this.totalBytes -= photo.size;
    await this.deleteFile(photo.name);
  }

  private deleteFile(name: string): Promise<void> {
    return this.folder.delete(name).catch(() => {});
  }
}

export function photoCacheFileName(microseconds: number, size: number, path: string): string {
  const encoded = toBase64(new TextEncoder().encode(path));
  return `${microseconds}_${size}_${encoded.replaceAll('+', '-').replaceAll('/', '_').replaceAll('=', '')}`;
}

/** Null for a file that isn't one of ours. */
export function parsePhotoCacheFileName(name: string) {
  const [, microseconds, size, encoded] = /^(\d+)_(\d+)_([\w-]+)$/.exec(name) ?? [];
  if (!encoded) return null;
  try {
    const bytes = fromBase64(encoded.replaceAll('-', '+').replaceAll('_', '/'));
    const path = new TextDecoder('utf-8', { fatal: true }).decode(bytes);
    return { microseconds: Number(microseconds), size: Number(size), path };
  } catch {
    return null;
  }
}
