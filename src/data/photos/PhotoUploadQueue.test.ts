import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { PhotoUploadQueue } from '#/data/photos/PhotoUploadQueue';
import type { LostPhoto } from '#/data/photos/photoTask';

const texts = vi.hoisted(() => new Map<string, string>());
const disk = vi.hoisted(() => ({ isFull: false, isUnreadable: false }));
vi.mock('#/platform/keptTexts', () => ({
  async readKeptText(key: string) {
    if (disk.isUnreadable) throw new Error('not readable');
    return texts.get(key) ?? '';
  },
  async writeKeptText(key: string, text: string) {
    if (disk.isFull) throw new Error('no room');
    texts.set(key, text);
  },
}));

const preferences = vi.hoisted(() => new Map<string, string>());
vi.mock('@capacitor/preferences', () => ({
  Preferences: {
    get: async ({ key }: { key: string }) => ({ value: preferences.get(key) ?? null }),
    set: async ({ key, value }: { key: string; value: string }) => void preferences.set(key, value),
  },
}));

type Bytes = Uint8Array<ArrayBuffer>;
const copies = new Map<string, Bytes>();
const folder = {
  list: async () => [...copies.keys()],
  read: async (name: string) => copies.get(name) ?? null,
  writeAtomic: async (name: string, bytes: Uint8Array) => void copies.set(name, new Uint8Array(bytes)),
  delete: async (name: string) => void copies.delete(name),
  uri: async (name: string) => name,
};

const cloud = {
  photos: new Map<string, Bytes>(),
  tries: [] as string[],
  /** The code with which uploads fail, "" while they arrive. */
  failure: '',
  /** Runs when the bytes have arrived, before the phone knows. */
  onArrival: async () => {},
};
let signedIn: string | null;
let told: LostPhoto[];
let queue: PhotoUploadQueue;

function startQueue() {
  queue = new PhotoUploadQueue({
    folder,
    signedInUid: () => signedIn,
    async uploadPhotoBytes(path, bytes) {
      cloud.tries.push(path);
      if (cloud.failure) throw Object.assign(new Error(cloud.failure), { code: `storage/${cloud.failure}` });
      cloud.photos.set(path, bytes);
      await cloud.onArrival();
    },
    async photoExistsInStorage(path, size) {
      const stored = cloud.photos.get(path);
      return stored !== undefined && (size === undefined || stored.length === size);
    },
    deleteStorageObjectQuietly: async (path) => void cloud.photos.delete(path),
    onPhotoLost: (photo) => told.push(photo),
  });
  return queue.runPhotoUploadPass();
}
/** What Android does to an application in the background. */
async function restart() {
  queue.stopPhotoQueue();
  await startQueue();
  await soon();
}

const soon = () => vi.advanceTimersByTimeAsync(0);
const seconds = (count: number) => vi.advanceTimersByTimeAsync(count * 1000);
const hours = (count: number) => seconds(count * 3600);
const photo = (...content: number[]): Bytes => new Uint8Array(content);
const queued = () => queue.tasks.get().map(({ storageYolu }) => storageYolu);
const sent = () => [...cloud.photos.keys()];
async function enqueue(path: string, options = {}) {
  const isQueued = await queue.enqueuePhoto(path, photo(1, 2, 3), options);
  await soon();
  return isQueued;
}

beforeEach(async () => {
  vi.useFakeTimers({ now: new Date('2026-12-30T09:00:00Z') });
  vi.spyOn(console, 'error').mockImplementation(() => {});
  texts.clear();
  preferences.clear();
  copies.clear();
  cloud.photos.clear();
  Object.assign(disk, { isFull: false, isUnreadable: false });
  Object.assign(cloud, { tries: [], failure: '', onArrival: async () => {} });
  signedIn = 'hasan';
  told = [];
  await startQueue();
});
afterEach(() => {
  queue.stopPhotoQueue();
  vi.useRealTimers();
});

test('photos taken offline survive a restart and go out in their order, each once', async () => {
  cloud.failure = 'retry-limit-exceeded';
  for (const path of ['isler/1/a.jpg', 'isler/1/b.jpg', 'isler/2/c.jpg'])
    expect(await enqueue(path)).toBe(true);
  await restart();
  expect(queue.countPendingPhotosOfUser()).toBe(3);
  expect(await queue.readQueuedPhotoCopy('isler/1/b.jpg')).toEqual(photo(1, 2, 3));

  Object.assign(cloud, { failure: '', tries: [] });
  await queue.runPhotoUploadPass({ force: true });
  expect(cloud.tries).toEqual(['isler/1/a.jpg', 'isler/1/b.jpg', 'isler/2/c.jpg']);
  expect(cloud.photos.get('isler/2/c.jpg')).toEqual(photo(1, 2, 3));
  expect([queued(), copies.size]).toEqual([[], 0]);
});

test('the waits grow to ten minutes, and the foreground ends them', async () => {
  cloud.failure = 'retry-limit-exceeded';
  await enqueue('isler/1/a.jpg');
  for (const [index, wait] of [15, 30, 60, 120, 240, 480, 600, 600].entries()) {
    await seconds(wait - 1);
    expect(cloud.tries, `before ${wait} s`).toHaveLength(index + 1);
    await seconds(1);
    expect(cloud.tries, `after ${wait} s`).toHaveLength(index + 2);
  }
  await queue.runPhotoUploadPass();
  expect(cloud.tries).toHaveLength(9);
  cloud.failure = '';
  await queue.runPhotoUploadPass({ force: true });
  expect(sent()).toEqual(['isler/1/a.jpg']);
});

test('a refused photo waits an hour, through the foreground too; a sign-in tries it at once', async () => {
  cloud.failure = 'unauthorized';
  await enqueue('isler/1/a.jpg');
  expect(queue.countRefusedPhotosOfUser()).toBe(1);
  await seconds(3599);
  await queue.runPhotoUploadPass({ force: true });
  expect(cloud.tries).toHaveLength(1);
  await seconds(1);
  expect(cloud.tries).toHaveLength(2);
  await queue.runPhotoUploadPass({ force: true, refusedToo: true });
  expect(cloud.tries).toHaveLength(3);

  // Another kind of failure isn't a refusal any more.
  cloud.failure = 'retry-limit-exceeded';
  await hours(1);
  expect(queue.countRefusedPhotosOfUser()).toBe(0);
});

test('after thirty days of refusals a photo is given up, not a minute before', async () => {
  cloud.failure = 'unauthorized';
  await enqueue('isler/1/a.jpg');
  await hours(30 * 24 - 1);
  await restart();
  expect(queued()).toEqual(['isler/1/a.jpg']);
  queue.stopPhotoQueue();
  await hours(1);
  await restart();
  expect([queued(), copies.size, told]).toEqual([[], 0, []]);
  expect(queue.lost.get()).toMatchObject([{ storageYolu: 'isler/1/a.jpg', red: true, kullanici: 'hasan' }]);
  expect(queue.isLostPhoto('isler/1/a.jpg')).toBe(false);
});

test('a photo goes out with the sign-in of whoever took it', async () => {
  cloud.failure = 'retry-limit-exceeded';
  await enqueue('isler/1/a.jpg');
  cloud.failure = '';
  signedIn = 'selim';
  await hours(1);
  await restart();
  expect([queue.countPendingPhotosOfUser(), sent()]).toEqual([0, []]);
  signedIn = null;
  expect(await enqueue('isler/1/b.jpg')).toBe(false);
  signedIn = 'hasan';
  await queue.runPhotoUploadPass({ force: true });
  expect(sent()).toEqual(['isler/1/a.jpg']);
});

test('a refusal that was meant for the next person leaves the photo as it was', async () => {
  cloud.onArrival = async () => {
    signedIn = 'selim';
    throw Object.assign(new Error(), { code: 'storage/unauthorized' });
  };
  await enqueue('isler/1/a.jpg');
  expect(queue.tasks.get()).toMatchObject([{ deneme: 0, red: 0 }]);
});

test('killed when the photo had arrived but nobody knew: it isn’t sent again', async () => {
  cloud.onArrival = () => new Promise(() => {});
  await enqueue('isler/1/a.jpg');
  await restart();
  expect([cloud.tries.length, queued(), copies.size]).toEqual([1, [], 0]);
});

test('an older photo at the same place doesn’t count as this one', async () => {
  cloud.photos.set('isler/eksik_5/1.jpg', photo(9));
  cloud.failure = 'retry-limit-exceeded';
  await enqueue('isler/eksik_5/1.jpg');
  cloud.failure = '';
  await restart();
  expect(cloud.photos.get('isler/eksik_5/1.jpg')).toEqual(photo(1, 2, 3));
});

test('a vanished photo is told once; one that can’t be read at the moment is tried again', async () => {
  cloud.failure = 'retry-limit-exceeded';
  await enqueue('isler/1/a.jpg');
  cloud.failure = '';
  const read = vi.spyOn(folder, 'read').mockResolvedValue(null);
  await seconds(15);
  expect([queued(), told]).toEqual([['isler/1/a.jpg'], []]);
  copies.clear();
  await seconds(30);
  read.mockRestore();
  expect(queued()).toEqual([]);
  expect(told).toMatchObject([{ storageYolu: 'isler/1/a.jpg', red: false }]);
  expect(queue.isLostPhoto('isler/1/a.jpg')).toBe(true);

  // Taken again, it isn't missing any more.
  await enqueue('isler/1/a.jpg');
  expect(queue.isLostPhoto('isler/1/a.jpg')).toBe(false);
});

test('the newest twenty lost photos are remembered', async () => {
  cloud.failure = 'retry-limit-exceeded';
  for (let number = 1; number <= 21; number++) await enqueue(`isler/1/${number}.jpg`);
  copies.clear();
  await seconds(15);
  const numbers = queue.lost.get().map(({ storageYolu }) => storageYolu.split('/').at(-1));
  expect([numbers.length, numbers[0], numbers.at(-1)]).toEqual([20, '2.jpg', '21.jpg']);
});

test('without room on the phone the caller learns it, and nothing half stays behind', async () => {
  disk.isFull = true;
  expect(await enqueue('isler/1/a.jpg')).toBe(false);
  expect([queued(), copies.size, sent()]).toEqual([[], 0, []]);
  disk.isFull = false;
  expect(await enqueue('isler/1/a.jpg')).toBe(true);
});

test('a record that can’t be read now is left alone until it can', async () => {
  cloud.failure = 'retry-limit-exceeded';
  await enqueue('isler/1/a.jpg');
  const kept = texts.get('foto_kuyrugu');
  disk.isUnreadable = true;
  await restart();
  expect(await enqueue('isler/1/b.jpg')).toBe(false);
  expect([texts.get('foto_kuyrugu'), copies.size]).toEqual([kept, 1]);
  Object.assign(disk, { isUnreadable: false });
  cloud.failure = '';
  await seconds(15);
  expect(sent()).toEqual(['isler/1/a.jpg']);
});

test('a tab that still runs version 1.0.0 finds the photos, and loses none that it takes', async () => {
  cloud.failure = 'retry-limit-exceeded';
  await enqueue('isler/1/a.jpg');
  await enqueue('isler/1/b.jpg');
  const found = JSON.parse(preferences.get('foto_kuyrugu')!).kalemler;
  expect(found).toMatchObject([{ storageYolu: 'isler/1/a.jpg' }, { storageYolu: 'isler/1/b.jpg' }]);

  // It has sent one, and taken another.
  cloud.photos.set('isler/1/a.jpg', photo(1, 2, 3));
  copies.delete(found[0].yerelDosya);
  copies.set('1_c', photo(4));
  const gone = { ...found[1], storageYolu: 'isler/1/d.jpg', yerelDosya: '1_d' };
  const taken = { ...found[1], storageYolu: 'isler/1/c.jpg', yerelDosya: '1_c' };
  preferences.set('foto_kuyrugu', JSON.stringify({ kalemler: [found[1], gone, taken], kayiplar: [] }));
  cloud.failure = '';
  await restart();
  expect(sent()).toEqual(['isler/1/a.jpg', 'isler/1/b.jpg', 'isler/1/c.jpg']);
  expect([queued(), told, copies.size]).toEqual([[], [], 0]);
});

test('a damaged record is put aside, and its photos stay on the phone', async () => {
  cloud.failure = 'retry-limit-exceeded';
  await enqueue('isler/1/a.jpg');
  const damaged = texts.get('foto_kuyrugu')!.slice(0, -9);
  for (const place of [texts, preferences]) place.set('foto_kuyrugu', damaged);
  await restart();
  await enqueue('isler/1/b.jpg');
  await restart();
  expect([queued(), copies.size]).toEqual([['isler/1/b.jpg'], 2]);
  expect(texts.get('foto_kuyrugu.bozuk')).toBe(damaged);
});

test('one bad entry costs no other', async () => {
  copies.set('1_a', photo(1)).set('1_b', photo(2)).set('1_nobody', photo(3));
  const entry = { kullanici: 'hasan', eklenme: 1_790_000_000_000 };
  const kalemler = [
    7,
    { ...entry, yerelDosya: '1_x' },
    { ...entry, storageYolu: 'isler/1/a.jpg', yerelDosya: '1_a', eklenme: 9e15, red: -1, deneme: 'x' },
    { ...entry, storageYolu: 'isler/1/a.jpg', yerelDosya: '1_twice' },
    { ...entry, storageYolu: 'isler/1/b.jpg', yerelDosya: '1_b' },
  ];
  texts.set('foto_kuyrugu', JSON.stringify({ kalemler, kayiplar: 'x' }));
  cloud.failure = 'retry-limit-exceeded';
  await restart();
  expect(queue.tasks.get()).toMatchObject([
    { yerelDosya: '1_a', eklenme: new Date('2025-12-31T21:00:00Z'), red: 0, deneme: 1 },
    { yerelDosya: '1_b', eklenme: new Date(entry.eklenme) },
  ]);
  expect([...copies.keys()]).toEqual(['1_a', '1_b']);
});

test('a photo without its record isn’t sent, and goes at the next start', async () => {
  await enqueue('isler/bitis_5/a.jpg', { unattached: true });
  await enqueue('isler/bitis_5/b.jpg', { unattached: true });
  await queue.runPhotoUploadPass({ force: true });
  expect([queue.countPendingPhotosOfUser(), sent()]).toEqual([0, []]);
  await queue.attachQueuedPhotos(['isler/bitis_5/a.jpg']);
  await soon();
  expect(sent()).toEqual(['isler/bitis_5/a.jpg']);
  await restart();
  expect([queued(), copies.size]).toEqual([[], 0]);
});

test('what deleting a photo does depends on how far it got', async () => {
  expect(await queue.cancelQueuedPhoto('isler/1/a.jpg'), 'not queued').toBe(false);

  cloud.failure = 'retry-limit-exceeded';
  await enqueue('isler/1/a.jpg');
  expect(await queue.cancelQueuedPhoto('isler/1/a.jpg'), 'tried: it may have arrived').toBe(false);
  await enqueue('isler/bitis_5/a.jpg', { unattached: true });
  expect(await queue.cancelQueuedPhoto('isler/bitis_5/a.jpg'), 'never tried').toBe(true);
  expect([queued(), copies.size]).toEqual([[], 0]);
  await enqueue('isler/bitis_5/b.jpg');
  expect(await queue.cancelQueuedPhoto('isler/bitis_5/b.jpg'), 'proof of work').toBe(true);
  expect(queued()).toEqual(['isler/bitis_5/b.jpg']);

  let arrive = () => {};
  Object.assign(cloud, { failure: '', onArrival: () => new Promise<void>((done) => (arrive = done)) });
  await enqueue('isler/1/c.jpg');
  expect(await queue.cancelQueuedPhoto('isler/1/c.jpg'), 'on its way').toBe(true);
  expect(sent()).toEqual(['isler/1/c.jpg']);
  arrive();
  await soon();
  expect([sent(), queued(), copies.size]).toEqual([[], ['isler/bitis_5/b.jpg'], 1]);
});

test('the same photo queued twice at once is there once', async () => {
  cloud.failure = 'retry-limit-exceeded';
  const both = await Promise.all([enqueue('isler/1/a.jpg'), enqueue('isler/1/a.jpg')]);
  expect([both, queued(), copies.size]).toEqual([[true, true], ['isler/1/a.jpg'], 1]);
});
