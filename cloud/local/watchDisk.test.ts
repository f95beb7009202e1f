import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test, vi } from 'vitest';
import { startServer } from '#cloud/local/server';

const disk = vi.hoisted(() => ({ blocks: 8e6, bavail: 0, bsize: 4096 }));
vi.mock('node:fs/promises', async (importOriginal) => ({
  ...(await importOriginal<typeof import('node:fs/promises')>()),
  statfs: async () => disk,
}));

test('owners read that the disk fills up at the start or a day later, until there is room again', async () => {
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  const dataDir = mkdtempSync(join(tmpdir(), 'disk-'));
  const start = () => startServer({ port: 0, host: '127.0.0.1', dataDir });
  const gigabytesFree = (free: number) => {
    disk.bavail = (free * 1e9) / disk.bsize;
  };
  gigabytesFree(2.1);
  let server = await start();
  onTestFinished(async () => {
    await server.close();
    vi.useRealTimers();
    rmSync(dataDir, { recursive: true });
  });
  const noted = () =>
    ['patron', 'usta'].map((uid) => server.store.get(`users/${uid}`)?.fields.diskDoluyor !== undefined);
  for (const [uid, rol] of [
    ['patron', 'patron'],
    ['usta', 'calisan'],
  ]) {
    const name = `projects/ortafel/databases/(default)/documents/users/${uid}`;
    server.store.commit([{ update: { name, fields: { rol: { stringValue: rol! } } } }]);
  }
  const aDayLater = (isFull: boolean) => {
    vi.advanceTimersByTime(24 * 3600_000);
    return vi.waitFor(() => expect(noted()).toEqual([isFull, false]));
  };
  gigabytesFree(1.9);
  await aDayLater(true);
  gigabytesFree(2.1);
  await aDayLater(false);

  gigabytesFree(1.9);
  await server.close();
  server = await start();
  expect(noted()).toEqual([true, false]);
  // A disk that doesn't know its size.
  disk.blocks = 0;
  await aDayLater(false);
});
