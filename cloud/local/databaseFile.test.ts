import {
  chmodSync,
  cpSync,
  mkdirSync,
  mkdtempSync,
  readFileSync,
  rmSync,
  statSync,
  writeFileSync,
} from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, expect, it } from 'vitest';
import { type DatabaseFile, openDatabaseFile } from '#cloud/local/databaseFile';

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

it('doesn’t ruin an older copy with the changes that a crash left beside it', () => {
  const [dataDir, crashed] = [join(folder, 'older'), join(folder, 'crashed')];
  const write = (file: DatabaseFile, from: number) => {
    const put = file.prepare('insert or replace into notes values (?, ?)');
    for (let n = from; n < from + 3000; n += 3) put.run(`note ${(n * 7919) % 9000}`, 'x'.repeat(n % 300));
  };
  const before = openDatabaseFile(dataDir);
  before.exec('create table notes (name text primary key, text text)');
  before.transaction(write)(before, 0);
  before.close();
  cpSync(dataDir, crashed, { recursive: true });
  const file = openDatabaseFile(dataDir);
  file.transaction(write)(file, 1000);
  // The log begins anew now and then: what stood in it before is only in the newer file.
  file.pragma('wal_checkpoint(truncate)');
  file.transaction(write)(file, 2000);
  cpSync(join(dataDir, 'ortafel.sqlite-wal'), join(crashed, 'ortafel.sqlite-wal'));
  file.close();

  const copy = readFileSync(join(crashed, 'ortafel.sqlite'));
  expect(() => openDatabaseFile(crashed)).toThrow('or older than the log of changes beside it');
  expect(readFileSync(join(crashed, 'ortafel.sqlite')).equals(copy)).toBe(true);
  rmSync(join(crashed, 'ortafel.sqlite-wal'));
  openDatabaseFile(crashed).close();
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
