import { beforeEach, expect, test, vi } from 'vitest';
import { photoQueueFolder } from '#/platform/files';

const disk = vi.hoisted(() => ({ files: new Map<string, { data: string; mtime: number }>(), isFull: false }));
/** As in a browser, where writing reports no lack of room. */
vi.mock('@capacitor/filesystem', () => ({
  Directory: { Data: 'DATA', Cache: 'CACHE' },
  Filesystem: {
    mkdir: async () => {},
    async writeFile({ path, data }: { path: string; data: string }) {
      if (!disk.isFull) disk.files.set(path, { data, mtime: Date.now() });
    },
    async stat({ path }: { path: string }) {
      const file = disk.files.get(path);
      if (!file) throw new Error('Entry does not exist.');
      return file;
    },
    readFile: async ({ path }: { path: string }) => disk.files.get(path),
  },
}));

const bytes = (text: string) => new TextEncoder().encode(text);

beforeEach(() => {
  disk.files.clear();
  vi.useFakeTimers();
});

test('a full browser is noticed, and what was there before stays', async () => {
  await photoQueueFolder.writeAtomic('a', bytes('eski'));
  disk.isFull = true;
  vi.advanceTimersByTime(1);
  await expect(photoQueueFolder.writeAtomic('a', bytes('yeni'))).rejects.toThrow('QuotaExceeded');
  await expect(photoQueueFolder.writeAtomic('b', bytes('yeni'))).rejects.toThrow();
  expect(await photoQueueFolder.read('a')).toEqual(bytes('eski'));
  vi.useRealTimers();
});
