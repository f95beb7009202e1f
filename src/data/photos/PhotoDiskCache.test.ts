import { beforeEach, expect, test, vi } from 'vitest';
import { PhotoDiskCache, parsePhotoCacheFileName, photoCacheFileName } from '#/data/photos/PhotoDiskCache';

type Bytes = Uint8Array<ArrayBuffer>;
const files = new Map<string, Bytes>();
const folder = {
  list: async () => [...files.keys()],
  read: async (name: string) => files.get(name) ?? null,
  writeAtomic: async (name: string, bytes: Uint8Array) => void files.set(name, bytes as Bytes),
  delete: async (name: string) => void files.delete(name),
  uri: async (name: string) => name,
};
const cachedPaths = () => [...files.keys()].map((name) => parsePhotoCacheFileName(name)?.path);
const mebibyte = 1024 * 1024;
beforeEach(() => files.clear());

test('the oldest written photo makes room, even if it was just looked at', async () => {
  const cache = new PhotoDiskCache(folder);
  for (let number = 0; number < 60; number++) await cache.write(`${number}.jpg`, new Uint8Array([number]));
  expect(await cache.read('0.jpg')).toEqual(new Uint8Array([0]));
  await cache.write('60.jpg', new Uint8Array([60]));
  expect([files.size, await cache.read('0.jpg'), (await cache.read('1.jpg'))?.[0]]).toEqual([60, null, 1]);

  // Twenty mebibytes are the limit, for one photo and for all.
  await cache.write('large.jpg', new Uint8Array(20 * mebibyte + 1));
  await cache.write('empty.jpg', new Uint8Array());
  expect(files.size).toBe(60);
  await cache.write('full.jpg', new Uint8Array(20 * mebibyte));
  expect(cachedPaths()).toEqual(['full.jpg']);
});

test('a restart finds the photos by their names, and removes what is none', async () => {
  const path = 'users/çağrı/isler/soz_?1/ş.jpg';
  const [older, newer] = [photoCacheFileName(1000, 1, path), photoCacheFileName(20_000, 1, path)];
  files.set(newer, new Uint8Array([2])).set(older, new Uint8Array([1]));
  const strangers = ['_5_YQ', '5__YQ', 'x_5_YQ', '5_x_YQ', '5_5_', '5_5_/w', '5_5__w', `${newer}.yaziliyor`];
  for (const name of strangers) files.set(name, new Uint8Array([3]));

  const cache = new PhotoDiskCache(folder);
  expect(await cache.read(path)).toEqual(new Uint8Array([2]));
  expect([...files.keys()]).toEqual([newer]);
});

test('what the phone has cleared away is downloaded and cached again', async () => {
  const cache = new PhotoDiskCache(folder);
  await cache.write('a.jpg', new Uint8Array([1]));
  files.clear();
  expect(await cache.read('a.jpg')).toBeNull();
  await cache.write('a.jpg', new Uint8Array([1]));
  expect(await cache.read('a.jpg')).toEqual(new Uint8Array([1]));
  await cache.clear();
  expect([files.size, await cache.read('a.jpg')]).toEqual([0, null]);
});

test('a full phone only means no cache', async () => {
  vi.spyOn(console, 'error').mockImplementationOnce(() => {});
  vi.spyOn(folder, 'writeAtomic').mockRejectedValueOnce(new Error('no room'));
  const cache = new PhotoDiskCache(folder);
  await cache.write('a.jpg', new Uint8Array([1]));
  expect(await cache.read('a.jpg')).toBeNull();
});
