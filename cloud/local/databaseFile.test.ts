import { chmodSync, mkdirSync, mkdtempSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, expect, it } from 'vitest';
import { openDatabaseFile } from '#cloud/local/databaseFile';

const folder = mkdtempSync(join(tmpdir(), 'data-'));
afterAll(() => rmSync(folder, { recursive: true }));

it('keeps what was written, in a folder that it makes itself', () => {
  const dataDir = join(folder, 'new', 'data');
  const first = openDatabaseFile(dataDir);
  first.exec("create table notes (text text); insert into notes values ('kept')");
  first.close();
  const second = openDatabaseFile(dataDir);
  expect(second.prepare('select text from notes').pluck().get()).toBe('kept');
  second.close();
});

it('says in one sentence why a folder can not be used', () => {
  const newer = openDatabaseFile(join(folder, 'newer'));
  newer.pragma('user_version = 99');
  newer.close();
  expect(() => openDatabaseFile(join(folder, 'newer'))).toThrow(
    /newer can't be used: a newer version wrote it\. Start that version/,
  );

  const busy = openDatabaseFile(join(folder, 'busy'));
  expect(() => openDatabaseFile(join(folder, 'busy'))).toThrow(/another server is using it/);
  busy.close();

  writeFileSync(join(folder, 'text'), 'no folder');
  expect(() => openDatabaseFile(join(folder, 'text'))).toThrow(/text can't be used/);

  openDatabaseFile(join(folder, 'damaged')).close();
  writeFileSync(join(folder, 'damaged', 'ortafel.sqlite'), 'x'.repeat(5000));
  expect(() => openDatabaseFile(join(folder, 'damaged'))).toThrow(/damaged/);
});

it('lets nobody else of the machine read it, also in a folder that is open to all', () => {
  const dataDir = join(folder, 'open');
  const path = join(dataDir, 'ortafel.sqlite');
  mkdirSync(dataDir);
  const modes = () => [path, `${path}-wal`].map((one) => statSync(one).mode & 0o777);
  const fresh = openDatabaseFile(dataDir);
  expect(modes()).toEqual([0o600, 0o600]);
  fresh.close();
  chmodSync(path, 0o644);
  const again = openDatabaseFile(dataDir);
  expect(modes()).toEqual([0o600, 0o600]);
  again.close();
});
