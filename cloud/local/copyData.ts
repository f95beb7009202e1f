import { constants, existsSync } from 'node:fs';
import { mkdir, open, readdir, rename, rm, stat, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import Database from 'better-sqlite3';
import { sumOf } from '#/kit/text/numbers';
import { isStillOwn, originFiles } from '#cloud/local/copyPlace';
import type { DatabaseFile } from '#cloud/local/databaseFile';
import { freeRoom } from '#cloud/local/freeRoom';

interface Copying {
  file: DatabaseFile;
  dataDir: string;
  /** The folder of the copy. */
  copy: string;
  isSameDisk: boolean;
  isStopped: () => boolean;
}
type Photo = { name: string; bytes: string; size: number };

/** Lies in a copy whose database is newer than its photos, which the disk didn't take. */
export const photosMissing = 'photos-missing';

/**
 * Copies everything that is kept. A whole copy lies there at every moment: first come the photos that the new database
 * knows, then it takes the place of the old one, and only then go photos that it doesn't know. Where the disk takes no
 * more photos, the database comes all the same: it holds the cash, the debts and the signatures.
 */
export async function copyData({ file, dataDir, copy, isSameDisk, isStopped }: Copying): Promise<void> {
  const photos = join(copy, 'files');
  for (const folder of [copy, photos]) await makeFolder(folder);
  const put = (from: string, ...to: string[]) => copyFile(from, copy, join(copy, ...to), isStopped);
  // What says whose copy this is comes first.
  for (const name of [...originFiles, 'demo-password']) {
    if (existsSync(join(dataDir, name))) await put(join(dataDir, name), name);
  }

  const database = join(dataDir, 'ortafel.sqlite');
  const snapshot = `${database}-copy`;
  try {
    await leaveRoom(dataDir, 2 * (await stat(database)).size);
    await writeFile(snapshot, '', { mode: 0o600 });
    // Only this thread can read the open database: written to a slow disk at once, it would hold everybody up.
    await file.backup(snapshot);
    const known = photosOf(snapshot);
    const there = new Set(await readdir(photos));
    const missing = known.filter(({ bytes }) => !there.has(bytes));
    // The next one has to find room beside it, also when it has grown for years.
    const roomForDatabase = 10 * (await stat(snapshot)).size;
    if (isSameDisk) await leaveRoom(copy, 2 * sumOf(missing, ({ size }) => size) + roomForDatabase);

    const isKept = file.prepare('SELECT 1 FROM files WHERE bytes = ?');
    let problem: Error | undefined;
    for (const [index, { name, bytes, size }] of missing.entries()) {
      try {
        await leaveRoom(copy, size + roomForDatabase);
        await put(join(dataDir, 'files', bytes), 'files', bytes);
      } catch (error) {
        const { message } = error as Error;
        if (error instanceof Unreadable) {
          if (isKept.get(bytes)) console.error(`The photo ${name} is missing in ${copy}: ${message}`);
          continue;
        }
        if (error instanceof Stopped) throw error;
        const left = missing.length - index;
        problem = new Error(`${left} photos are missing: see BACKUP_DIR in docs/server.md. ${message}`);
        await writeFile(join(copy, photosMissing), '', { flush: true });
        break;
      }
    }
    await keepNames(photos);
    // Of two machines with the same data, both may have found it in the same moment.
    if (!(await isStillOwn(copy, dataDir))) throw new Error(`another server has begun to copy to ${copy}.`);
    // What a server left that somebody had started with the copy itself would ruin the new database.
    await rm(join(copy, 'ortafel.sqlite-wal'), { force: true });
    await put(snapshot, 'ortafel.sqlite');
    await keepNames(copy);
    for (const { bytes } of known) there.delete(bytes);
    for (const bytes of there) await rm(join(photos, bytes), { force: true });
    if (problem) throw problem;
    await rm(join(copy, photosMissing), { force: true });
  } finally {
    await rm(snapshot, { force: true });
  }
}

/** Not the folders around it: where a disk is missing, nothing is made in its place. */
const makeFolder = (folder: string) =>
  mkdir(folder, { mode: 0o700 }).catch((error) => {
    if (error.code !== 'EEXIST') throw error;
  });

/** Else a power cut could leave a database without its photos. Some disks can't. */
async function keepNames(folder: string) {
  const names = await open(folder).catch(() => undefined);
  await names?.sync().catch(() => undefined);
  await names?.close();
}

/** While it is copied, people go on saving on the disk of the data. */
async function leaveRoom(folder: string, size: number) {
  if ((await freeRoom(folder)) < size) throw new Error(`The disk of ${folder} is too full.`);
}

function photosOf(snapshot: string): Photo[] {
  const copied = new Database(snapshot);
  try {
    // A disk that breaks may damage the file first, and there is one copy only. A gigabyte takes half a second.
    if (copied.pragma('quick_check(1)', { simple: true }) !== 'ok') {
      throw new Error(
        'The database file is damaged. The copy stays as it was: see BACKUP_DIR in docs/server.md.',
      );
    }
    return copied.prepare<[], Photo>('SELECT name, bytes, size FROM files').all();
  } finally {
    copied.close();
  }
}

class Stopped extends Error {}
class Unreadable extends Error {}
const unreadable = ({ message }: Error) => {
  throw new Unreadable(message);
};

/** A part lies on the disk before the next is written: a slow one holds up nothing else that is saved. */
const partSize = 1024 * 1024;
const { O_WRONLY, O_CREAT, O_TRUNC, O_DSYNC } = constants;

/** Until it is whole, a file has a name that the next one takes over: nothing broken off stays in the way. */
async function copyFile(from: string, copy: string, to: string, isStopped: () => boolean) {
  const unfinished = join(copy, 'unfinished');
  const source = await open(from).catch(unreadable);
  try {
    const target = await open(unfinished, O_WRONLY | O_CREAT | O_TRUNC | O_DSYNC, 0o600);
    try {
      const part = Buffer.allocUnsafe(partSize);
      for (;;) {
        if (isStopped()) throw new Stopped('The server stops.');
        const { bytesRead } = await source.read(part, 0, partSize, null).catch(unreadable);
        if (bytesRead === 0) break;
        await target.writeFile(part.subarray(0, bytesRead));
      }
    } finally {
      await target.close();
    }
  } finally {
    await source.close();
  }
  await rename(unfinished, to);
}
