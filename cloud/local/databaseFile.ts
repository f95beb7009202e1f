import { chmodSync, closeSync, existsSync, mkdirSync, openSync, statSync } from 'node:fs';
import { join } from 'node:path';
import Database from 'better-sqlite3';

/** The one file that all services of the server keep their tables in. */
export type DatabaseFile = Database.Database;

/** Raised when a table changes its form; the steps from older forms belong into `openDatabaseFile`. */
const format = 1;

/**
 * Opens or creates the file. What a service was told to keep is on the disk before it answers, and only one
 * server at a time can use a folder: the documents in its memory would not notice a second one's writes.
 */
export function openDatabaseFile(dataDir: string): DatabaseFile {
  let file: DatabaseFile | undefined;
  try {
    mkdirSync(dataDir, { recursive: true, mode: 0o700 });
    const path = join(dataDir, 'ortafel.sqlite');
    if (isGone(path) && ['files', 'secret'].some((name) => existsSync(join(dataDir, name)))) throw new Gone();
    keepPrivate(path);
    lookOver(path);
    file = new Database(path, { timeout: 1500 });
    file.pragma('locking_mode = EXCLUSIVE');
    file.pragma('journal_mode = WAL');
    file.pragma('synchronous = FULL');
    const found = file.pragma('user_version', { simple: true }) as number;
    if (found > format) throw new NewerFormat();
    // Written even when nothing changed, so that a folder that can only be read is noticed now.
    file.pragma(`user_version = ${format}`);
    return file;
  } catch (error) {
    file?.close();
    const [trouble, cure] = explained(error);
    throw new Error(
      `The data folder ${dataDir} can't be used: ${trouble}. ${cure}, or choose another folder with DATA_DIR.`,
      { cause: error },
    );
  }
}

class NewerFormat extends Error {}
/** What lies beside it belongs to it: a new one would know nothing of it. */
class Gone extends Error {}

class WrongLog extends Error {}

const isGone = (path: string) => !existsSync(path) || statSync(path).size === 0;

/** Whoever reads it has everybody's records, and the folder may have been made by others, open to all. */
function keepPrivate(path: string) {
  closeSync(openSync(path, 'a', 0o600));
  for (const one of [path, `${path}-wal`]) {
    try {
      if (existsSync(one)) chmodSync(one, 0o600);
    } catch {
      // Some disks know no rights.
    }
  }
}

/**
 * After a crash the log of the last changes still lies beside the file. If somebody has put an older copy of the file
 * there, the log would ruin it: so it is looked at before anything is written.
 */
function lookOver(path: string) {
  if (!existsSync(`${path}-wal`) || statSync(`${path}-wal`).size === 0) return;
  const file = new Database(path, { readonly: true, timeout: 1500 });
  try {
    if (file.pragma('integrity_check(1)', { simple: true }) !== 'ok') throw new WrongLog();
  } catch (error) {
    throw (error as { code?: string }).code === 'SQLITE_CORRUPT' ? new WrongLog() : error;
  } finally {
    file.close();
  }
}

/** What is wrong, and what to do about it. */
function explained(error: unknown): [string, string] {
  const { code = '', message } = error as { code?: string; message: string };
  if (error instanceof Gone) {
    return [
      'it holds photos and backups, but their database file ortafel.sqlite is missing',
      'Put that file back, or a copy of the whole folder',
    ];
  }
  if (error instanceof WrongLog) {
    return [
      'its database file is damaged, or older than the log of changes beside it, ortafel.sqlite-wal',
      'Put back a copy of the whole folder, or move the log away if the file is an older copy',
    ];
  }
  if (error instanceof NewerFormat) return ['a newer version wrote it', 'Start that version'];
  if (code.startsWith('SQLITE_BUSY')) return ['another server is using it', 'Stop that one'];
  if (code === 'SQLITE_FULL') return ['the disk is full', 'Make room'];
  if (code === 'SQLITE_NOTADB' || code.startsWith('SQLITE_CORRUPT')) {
    return ['its database file is damaged or something else', 'Put back a copy of the folder'];
  }
  return [`it can't be written (${message})`, 'Get the right to write there'];
}
