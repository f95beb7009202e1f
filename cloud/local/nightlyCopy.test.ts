import {
  cpSync,
  existsSync,
  mkdirSync,
  mkdtempSync,
  readdirSync,
  readFileSync,
  rmSync,
  statSync,
  symlinkSync,
  utimesSync,
  writeFileSync,
} from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { openDatabaseFile } from '#cloud/local/databaseFile';
import { openDocumentStore } from '#cloud/local/documents/store';
import type { WireValue } from '#cloud/local/documents/types';
import { openFileStore } from '#cloud/local/files/fileStore';
import { startServer } from '#cloud/local/server';

const usb = vi.hoisted(() => ({ takesPhotos: true, room: Number.MAX_SAFE_INTEGER }));
/** What is called "usb" is another disk, as far as the server can tell. */
vi.mock('node:fs/promises', async (importOriginal) => {
  const real = await importOriginal<typeof import('node:fs/promises')>();
  const stat = async (path: string) =>
    Object.assign(await real.stat(path), path.endsWith('usb') && { dev: -1 });
  const rename = async (from: string, to: string) => {
    if (to.includes('/files/') && !usb.takesPhotos) throw new Error('ENOSPC: no space left on device');
    return real.rename(from, to);
  };
  const statfs = async (path: string) =>
    Object.assign(await real.statfs(path), path.includes('/usb/') && { bavail: usb.room, bsize: 1 });
  return { ...real, stat, statfs, rename };
});

let folder: string;
beforeEach(() => {
  Object.assign(usb, { takesPhotos: true, room: Number.MAX_SAFE_INTEGER });
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval', 'Date'] });
  const told = (['error', 'warn'] as const).map((kind) =>
    vi.spyOn(console, kind).mockImplementation(() => {}),
  );
  folder = mkdtempSync(join(tmpdir(), 'nightly-'));
  return () => {
    vi.useRealTimers();
    for (const one of told) one.mockRestore();
    rmSync(folder, { recursive: true, maxRetries: 5 });
  };
});

async function start(dataDir: string, backupDir: string) {
  const places = { dataDir: join(folder, dataDir), backupDir: join(folder, backupDir) };
  const server = await startServer({ port: 0, host: '127.0.0.1', ...places });
  onTestFinished(server.close);
  const problems = () => JSON.stringify(server.store.get('yedekDurum/son')?.fields ?? '');
  return {
    ...server,
    copied: () => vi.waitFor(() => expect(server.isCopying()).toBe(false)),
    /** Until administrators read that it failed, or read it no more. */
    tells: (failed: boolean) =>
      vi.waitFor(() => expect(problems().includes('kopyalanamadı (BACKUP_DIR)')).toBe(failed)),
  };
}

/** Which of these a server has that goes on with the copy. */
function entriesIn(copy: string) {
  const place = join(folder, 'restored');
  rmSync(place, { recursive: true, force: true });
  cpSync(copy, place, { recursive: true });
  const file = openDatabaseFile(place);
  const store = openDocumentStore(file);
  const found = [...'abcde'].filter((entry) => store.get(`users/${entry}`));
  file.close();
  return found.join('');
}
const save = (
  { store }: Pick<Awaited<ReturnType<typeof start>>, 'store'>,
  path: string,
  fields: Record<string, WireValue> = {},
) => store.commit([{ update: { name: `projects/ortafel/databases/(default)/documents/${path}`, fields } }]);

test('a firm goes on with last night’s copy, and an empty server never replaces it', async () => {
  const firm = await start('data', 'usb');
  save(firm, 'users/patron');
  await firm.tells(true);
  expect(existsSync(join(folder, 'usb'))).toBe(false);
  mkdirSync(join(folder, 'usb'));
  vi.advanceTimersByTime(3600_000);
  await firm.tells(false);
  await firm.close();

  const [usb, data] = [join(folder, 'usb'), join(folder, 'data')];
  const copied = readFileSync(join(usb, 'data-copy', 'ortafel.sqlite'));
  rmSync(data, { recursive: true });
  const empty = await start('data', 'usb');
  await empty.copied();
  await empty.tells(false);
  await empty.close();
  expect(readFileSync(join(usb, 'data-copy', 'ortafel.sqlite'))).toEqual(copied);
  expect(readdirSync(usb)).toEqual(['data-copy', 'data-copy-2']);
  expect(console.warn).toHaveBeenCalledTimes(1);

  rmSync(data, { recursive: true });
  cpSync(join(usb, 'data-copy'), data, { recursive: true });
  const restored = await start('data', 'usb');
  expect(restored.store.get('users/patron')).toBeDefined();
  await restored.copied();
  expect(readdirSync(usb)).toEqual(['data-copy', 'data-copy-2']);
});

test('last month’s data never replaces a newer copy, and each of two machines goes on with its own', async () => {
  const usb = join(folder, 'usb');
  mkdirSync(usb);
  /** One day of a machine: what its people save, and the night's copy. */
  async function workADay(dataDir: string, entry: string, inTheMorning = () => {}) {
    const machine = await start(dataDir, 'usb');
    await machine.copied();
    inTheMorning();
    save(machine, `users/${entry}`);
    vi.setSystemTime(Date.now() + 24 * 3600_000);
    vi.advanceTimersByTime(3600_000);
    await machine.copied();
    await machine.close();
  }
  await workADay('data', 'a');
  // The server runs on after that, and only the night's copy is newer.
  await workADay('data', 'b', () =>
    cpSync(join(folder, 'data'), join(folder, 'cupboard', 'data'), { recursive: true }),
  );
  await workADay('cupboard/data', 'c');
  await workADay('data', 'd');
  await workADay('cupboard/data', 'e');
  expect(readdirSync(usb)).toEqual(['data-copy', 'data-copy-2']);
  expect(['data-copy', 'data-copy-2'].map((copy) => entriesIn(join(usb, copy)))).toEqual(['abd', 'ace']);

  // A machine is away, and somebody has worked on in its copy.
  const inCopy = await startServer({ port: 0, host: '127.0.0.1', dataDir: join(usb, 'data-copy') });
  save(inCopy, 'users/e');
  await inCopy.close();
  vi.setSystemTime(Date.now() + 24 * 3600_000);
  await workADay('data', 'c');
  expect(entriesIn(join(usb, 'data-copy'))).toBe('abde');
});

test('what somebody else has put there stays as it is', async () => {
  const usb = join(folder, 'usb');
  const first = await start('data', 'usb');
  await first.copied();
  await first.close();
  const secret = readFileSync(join(folder, 'data', 'secret'));
  for (const name of ['data-copy eski', 'data-copy-1', 'data-copy/files']) {
    mkdirSync(join(usb, name), { recursive: true });
    writeFileSync(join(usb, name, 'photo'), name);
  }
  writeFileSync(join(usb, 'data-copy eski', 'secret'), secret);
  writeFileSync(join(usb, 'data-copy-2'), 'a list');
  const before = readdirSync(usb, { recursive: true });
  await (await start('data', 'usb')).copied();
  const after = readdirSync(usb, { recursive: true }).filter((name) => !`${name}`.startsWith('data-copy-3'));
  expect(after).toEqual(before);
  expect(existsSync(join(usb, 'data-copy-3', 'ortafel.sqlite'))).toBe(true);
});

test.each([
  ['takes no more photos', { takesPhotos: false }],
  ['has room for five more databases only', { room: 500_000 }],
])('where the disk %s the rest is copied, and it is told until the photos are there', async (_, trouble) => {
  const copy = join(folder, 'usb', 'data-copy');
  mkdirSync(join(folder, 'usb'));
  const file = openDatabaseFile(join(folder, 'data'));
  const photos = openFileStore(file, join(folder, 'data', 'files'), Date.now);
  await photos.put('a', Buffer.from('photo'), { headers: { contentType: 'image/jpeg' }, metadata: {} });
  file.close();
  const fine = { ...usb };
  Object.assign(usb, trouble);
  const first = await start('data', 'usb');
  await first.tells(true);
  save(first, 'users/a');
  vi.advanceTimersByTime(3600_000);
  await first.copied();
  await first.close();
  expect(entriesIn(copy)).toBe('a');

  const restarted = await start('data', 'usb');
  await restarted.copied();
  await restarted.tells(true);
  Object.assign(usb, fine);
  vi.advanceTimersByTime(3600_000);
  await restarted.tells(false);
  expect(readdirSync(join(copy, 'files'))).toHaveLength(1);
});

test('owners read since when a whole copy is missing, until there is one or nobody wants it', async () => {
  const since = ({ store }: Pick<Awaited<ReturnType<typeof start>>, 'store'>) =>
    ['patron', 'usta'].map((uid) => store.get(`users/${uid}`)?.fields.kopyasiz);
  const first = await start('data', 'usb');
  save(first, 'users/patron');
  save(first, 'users/usta', { rol: { stringValue: 'calisan' } });
  // As after a power cut.
  vi.setSystemTime('2010-01-01');
  vi.advanceTimersByTime(3600_000);
  const thisYear = { timestampValue: expect.not.stringMatching(/^2010/) };
  await vi.waitFor(() => expect(since(first)).toEqual([thisYear, undefined]));
  const failed = since(first);
  vi.advanceTimersByTime(3600_000);
  await first.copied();
  expect(since(first)).toEqual(failed);
  mkdirSync(join(folder, 'usb'));
  vi.advanceTimersByTime(3600_000);
  await vi.waitFor(() => expect(since(first)).toEqual([undefined, undefined]));

  // A backup of that time is brought back.
  save(first, 'users/patron', { kopyasiz: failed[0]! });
  vi.advanceTimersByTime(3600_000);
  await vi.waitFor(() => expect(since(first)).toEqual([undefined, undefined]));
  save(first, 'users/patron', { kopyasiz: failed[0]! });
  await first.close();
  const without = await startServer({ port: 0, host: '127.0.0.1', dataDir: join(folder, 'data') });
  onTestFinished(without.close);
  expect(since(without)).toEqual([undefined, undefined]);
});

test('a server whose data is a link to the copy loses nothing', async () => {
  mkdirSync(join(folder, 'usb', 'data-copy'), { recursive: true });
  symlinkSync(join(folder, 'usb', 'data-copy'), join(folder, 'data'));
  const first = await start('data', 'usb');
  await first.copied();
  await first.close();
  vi.setSystemTime(Date.now() + 24 * 3600_000);
  const nextDay = await start('data', 'usb');
  await nextDay.copied();
  save(nextDay, 'users/patron');
  await nextDay.close();
  expect((await start('data', 'usb')).store.get('users/patron')).toBeDefined();
});

test('on the disk of the data a copy is made all the same, and doesn’t count', async () => {
  mkdirSync(join(folder, 'here'));
  await (await start('data', 'here')).tells(true);
  expect(existsSync(join(folder, 'here', 'data-copy', 'ortafel.sqlite'))).toBe(true);
});

test.each([
  ['2027-03-01T01:01Z', 'of today', true],
  ['2027-03-01T00:59Z', 'of yesterday', false],
  ['2027-03-02T12:00Z', 'made while the clock was wrong', false],
])('a copy of %s is %s: it stays is %s', async (time, _, stays) => {
  mkdirSync(join(folder, 'usb'));
  const copy = join(folder, 'usb', 'data-copy', 'ortafel.sqlite');
  const first = await start('data', 'usb');
  await first.copied();
  await first.close();
  utimesSync(copy, new Date(time), new Date(time));
  vi.setSystemTime('2027-03-01T12:00Z');
  const second = await start('data', 'usb');
  await second.copied();
  expect(statSync(copy).mtime.getTime() === new Date(time).getTime()).toBe(stays);
});
