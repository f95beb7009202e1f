import {
  closeSync,
  cpSync,
  existsSync,
  mkdtempSync,
  openSync,
  readdirSync,
  readFileSync,
  renameSync,
  rmSync,
  statSync,
  writeSync,
} from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test, vi } from 'vitest';
import { serverSecret } from '#cloud/local/auth/secret';
import { copyData } from '#cloud/local/copyData';
import { openDatabaseFile } from '#cloud/local/databaseFile';
import { openFileStore } from '#cloud/local/files/fileStore';

const upload = { headers: { contentType: 'image/jpeg' }, metadata: {} };

function startFolder() {
  const folder = mkdtempSync(join(tmpdir(), 'copy-'));
  const [dataDir, copy] = [join(folder, 'data'), join(folder, 'copy')];
  const file = openDatabaseFile(dataDir);
  serverSecret(dataDir);
  const photos = openFileStore(file, join(dataDir, 'files'), Date.now);
  onTestFinished(() => {
    file.close();
    rmSync(folder, { recursive: true });
  });
  return {
    file,
    dataDir,
    copy,
    photos,
    save: (name: string, text: string) => photos.put(name, Buffer.from(text), upload),
    copyUntil: (isStopped: () => boolean) => copyData({ file, dataDir, copy, isSameDisk: true, isStopped }),
    /** What a server has that goes on with the copy: each photo by its name. */
    restored() {
      const place = join(folder, 'restored');
      rmSync(place, { recursive: true, force: true });
      cpSync(copy, place, { recursive: true });
      const database = openDatabaseFile(place);
      const found = openFileStore(database, join(place, 'files'), Date.now).below('');
      database.close();
      return found.map(({ name, bytes }) => `${name} ${readFileSync(join(place, 'files', bytes), 'utf8')}`);
    },
  };
}

test('wherever the copying breaks off, a whole copy lies there', async () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  onTestFinished(() => warn.mockRestore());
  const { dataDir, copy, photos, save, copyUntil, restored } = startFolder();
  await save('a', 'old');
  await save('b', 'old');
  await copyUntil(() => false);
  const before = ['a old', 'b old'];
  expect(restored()).toEqual(before);

  await save('a', 'new');
  await photos.remove(photos.get('b')!);
  await save('c', 'new');
  const after = ['a new', 'c new'];
  const seen = new Set<string>();
  for (let most = 0; ; most++) {
    let parts = 0;
    const whole = await copyUntil(() => parts++ === most).then(
      () => true,
      () => false,
    );
    const now = restored();
    expect([before, after]).toContainEqual(now);
    seen.add(now.join());
    if (whole) break;
  }
  expect(seen.size).toBe(2);
  expect(readdirSync(join(copy, 'files'))).toHaveLength(2);
  expect(existsSync(join(copy, 'unfinished'))).toBe(false);
  expect(existsSync(join(dataDir, 'ortafel.sqlite-copy'))).toBe(false);
});

test('a photo that can’t be read is named, and keeps nothing else from being copied', async () => {
  const { dataDir, save, copyUntil, copy, photos } = startFolder();
  await save('lost', 'x');
  await save('kept', 'y');
  rmSync(join(dataDir, 'files', photos.get('lost')!.bytes));
  const told = vi.spyOn(console, 'error').mockImplementation(() => {});
  await copyUntil(() => false);
  expect(told.mock.calls).toEqual([[expect.stringContaining('The photo lost is missing')]]);
  told.mockRestore();
  expect(readdirSync(join(copy, 'files'))).toEqual([photos.get('kept')!.bytes]);
});

test('what a server left that was killed in the copy itself doesn’t ruin the next one', async () => {
  const { copy, save, copyUntil, restored } = startFolder();
  await save('a', 'old');
  await copyUntil(() => false);
  const log = join(copy, 'ortafel.sqlite-wal');
  const other = openDatabaseFile(copy);
  other.exec('CREATE TABLE more (text); DROP TABLE files');
  cpSync(log, `${log}-left`);
  other.close();
  renameSync(`${log}-left`, log);
  await save('b', 'new');
  await copyUntil(() => false);
  expect(restored()).toEqual(['a old', 'b new']);
});

test('a damaged database doesn’t replace the copy', async () => {
  const { file, dataDir, save, copyUntil, restored } = startFolder();
  await save('a', 'old');
  await copyUntil(() => false);
  file.exec(
    'CREATE TABLE records AS SELECT value, hex(randomblob(500)) FROM json_each(json_array(1,2,3,4,5,6,7,8,9))',
  );
  file.pragma('wal_checkpoint(TRUNCATE)');
  file.pragma('shrink_memory');
  const database = join(dataDir, 'ortafel.sqlite');
  const disk = openSync(database, 'r+');
  writeSync(disk, Buffer.alloc(4096, 0xff), 0, 4096, statSync(database).size - 4096);
  closeSync(disk);
  await expect(copyUntil(() => false)).rejects.toThrow('damaged');
  expect(restored()).toEqual(['a old']);
});
