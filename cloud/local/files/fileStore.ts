import { createHash, randomUUID } from 'node:crypto';
import { mkdirSync, readdirSync, rmSync } from 'node:fs';
import { type FileHandle, open, rm, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import type { Database } from 'better-sqlite3';
import { type FileRecord, openFileTable, type ServedHeaders } from '#cloud/local/files/fileTable';

export interface Upload {
  headers: ServedHeaders;
  metadata: { [key: string]: string };
}

export const md5Of = (bytes: Buffer) => createHash('md5').update(bytes).digest('base64');

/**
 * The bytes lie in a folder under names of our own, everything else in the database. A file exists once the
 * database names its bytes; what a crash left beside that is cleared away at the next start.
 */
export function openFileStore(database: Database, folder: string, now: () => number) {
  const table = openFileTable(database);
  mkdirSync(folder, { recursive: true, mode: 0o700 });
  const named = new Set(table.below('').map((record) => record.bytes));
  for (const found of readdirSync(folder)) if (!named.has(found)) rmSync(join(folder, found));

  const drop = (record: FileRecord | undefined) =>
    record && rm(join(folder, record.bytes), { force: true }).catch(() => undefined);

  return {
    get: table.get,
    below: table.below,

    /** Asks `judge` in the last moment, since another upload may have taken the name in the meantime. */
    async put(name: string, content: Buffer, upload: Upload, judge = () => {}): Promise<FileRecord> {
      const bytes = randomUUID();
      const path = join(folder, bytes);
      let former: FileRecord | undefined;
      const record: FileRecord = {
        name,
        bytes,
        size: content.length,
        md5: md5Of(content),
        token: randomUUID(),
        ...upload,
        revision: 1,
        createdAt: now(),
        updatedAt: now(),
      };
      try {
        await writeFile(path, content, { flush: true });
        judge();
        former = table.get(name);
        table.save(record);
      } catch (error) {
        await rm(path, { force: true });
        throw error;
      }
      await drop(former);
      return record;
    },

    change(record: FileRecord, upload: Upload): FileRecord {
      const changed = { ...record, ...upload, revision: record.revision + 1, updatedAt: now() };
      table.save(changed);
      return changed;
    },

    async remove(record: FileRecord): Promise<void> {
      table.remove(record.name);
      await drop(record);
    },

    /** `undefined` when it was removed or replaced since the record was read. */
    open: (record: FileRecord): Promise<FileHandle | undefined> =>
      open(join(folder, record.bytes)).catch((error) => {
        if (error.code === 'ENOENT') return undefined;
        throw error;
      }),

    /** The token of a link that opens the file until `expires`. */
    link(name: string, expires: number): string {
      const token = randomUUID();
      table.saveLink(token, name, expires, now());
      return token;
    },

    opens: (token: string, record: FileRecord) =>
      token === record.token || table.hasLink(token, record.name, now()),
  };
}
export type FileStore = ReturnType<typeof openFileStore>;
