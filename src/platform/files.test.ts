import { expect, test, vi } from 'vitest';
import { photoQueueFolder } from '#/platform/files';

const disk = vi.hoisted(() => ({ files: new Map<string, { data: string }>(), isFull: false }));
/** As in a browser, where writing reports no lack of room. */
vi.mock('@capacitor/filesystem', () => ({
  Directory: { Data: 'DATA', Cache: 'CACHE' },
  Filesystem: {
    mkdir: async () => {},
    async writeFile({ path, data }: { path: string; data: string }) {
      if (!disk.isFull) disk.files.set(path, { data });
    },
    async stat({ path }: { path: string }) {
      const file = disk.files.get(path);
      if (!file) throw new Error('Entry does not exist.');
      return file;
    },
    async readFile({ path }: { path: string }) {
      const file = disk.files.get(path);
      if (!file) throw new Error('File does not exist.');
      return file;
    },
  },
}));

const bytes = (text: string) => new TextEncoder().encode(text);

test('a full browser is noticed, and what was there before stays', async () => {
  await photoQueueFolder.writeAtomic('a', bytes('eski'));
  disk.isFull = true;
  await expect(photoQueueFolder.writeAtomic('a', bytes('yeni'))).rejects.toThrow('QuotaExceeded');
  await expect(photoQueueFolder.writeAtomic('b', bytes('yeni'))).rejects.toThrow();
  expect(await photoQueueFolder.read('a')).toEqual(bytes('eski'));
});
