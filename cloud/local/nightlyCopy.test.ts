import {
  cpSync,
  existsSync,
  mkdirSync,
  mkdtempSync,
  readFileSync,
  rmSync,
  statSync,
  symlinkSync,
  utimesSync,
} from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { startServer } from '#cloud/local/server';

/** What is called "usb" is another disk, as far as the server can tell. */
vi.mock('node:fs/promises', async (importOriginal) => {
  const real = await importOriginal<typeof import('node:fs/promises')>();
  const stat = async (path: string) =>
    Object.assign(await real.stat(path), path.endsWith('usb') && { dev: -1 });
  return { ...real, stat };
});

let folder: string;
beforeEach(() => {
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval', 'Date'] });
  const told = vi.spyOn(console, 'error').mockImplementation(() => {});
  folder = mkdtempSync(join(tmpdir(), 'nightly-'));
  return () => {
    vi.useRealTimers();
    told.mockRestore();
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
    /** Until administrators read that it failed, or read it no more. */
    tells: (failed: boolean) =>
      vi.waitFor(() => expect(problems().includes('kopyalanamadı (BACKUP_DIR)')).toBe(failed)),
  };
}
const save = ({ store }: Awaited<ReturnType<typeof start>>, path: string) =>
  store.commit([{ update: { name: `projects/ortafel/databases/(default)/documents/${path}`, fields: {} } }]);

test('a firm goes on with last night’s copy, and an empty server never replaces it', async () => {
  const firm = await start('data', 'usb');
  save(firm, 'users/patron');
  await firm.tells(true);
  expect(existsSync(join(folder, 'usb'))).toBe(false);
  mkdirSync(join(folder, 'usb'));
  vi.advanceTimersByTime(3600_000);
  await firm.tells(false);
  await firm.close();

  const [copy, data] = [join(folder, 'usb', 'data-copy'), join(folder, 'data')];
  const secret = readFileSync(join(copy, 'secret'), 'utf8');
  rmSync(data, { recursive: true });
  const empty = await start('data', 'usb');
  await empty.tells(true);
  await empty.close();
  expect(readFileSync(join(copy, 'secret'), 'utf8')).toBe(secret);

  rmSync(data, { recursive: true });
  cpSync(copy, data, { recursive: true });
  const restored = await start('data', 'usb');
  expect(restored.store.get('users/patron')).toBeDefined();
});

test('a server whose data is a link to the copy loses nothing', async () => {
  mkdirSync(join(folder, 'usb', 'data-copy'), { recursive: true });
  symlinkSync(join(folder, 'usb', 'data-copy'), join(folder, 'data'));
  await (await start('data', 'usb')).close();
  vi.setSystemTime(Date.now() + 24 * 3600_000);
  const nextDay = await start('data', 'usb');
  await vi.waitFor(() => expect(nextDay.isCopying()).toBe(false));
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
  await vi.waitFor(() => expect(first.isCopying()).toBe(false));
  await first.close();
  utimesSync(copy, new Date(time), new Date(time));
  vi.setSystemTime('2027-03-01T12:00Z');
  const second = await start('data', 'usb');
  await vi.waitFor(() => expect(second.isCopying()).toBe(false));
  expect(statSync(copy).mtime.getTime() === new Date(time).getTime()).toBe(stays);
});
