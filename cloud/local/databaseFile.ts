import { mkdirSync } from 'node:fs';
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
    file = new Database(join(dataDir, 'ortafel.sqlite'), { timeout: 1500 });
    file.pragma('locking_mode = EXCLUSIVE');
    file.pragma('journal_mode = WAL');
    file.pragma('synchronous = FULL');
    const found = file.pragma('user_version', { simple: true }) as number;
    if (found > format) {
      throw new Error(`it was written by a newer version (format ${found}, this one knows ${format})`);
    }
    // Written even when nothing changed, so that a folder that can only be read is noticed now.
    file.pragma(`user_version = ${format}`);
    return file;
  } catch (error) {
    file?.close();
    throw new Error(`The data folder ${dataDir} can't be used: ${reason(error)}`, { cause: error });
  }
}

function reason(error: unknown): string {
  const { code, message } = error as { code?: string; message: string };
  if (code?.startsWith('SQLITE_BUSY')) return 'another server is using it';
  if (code === 'SQLITE_NOTADB') return 'its database file is damaged or something else';
  return message;
}
