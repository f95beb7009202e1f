import { createHash, randomUUID } from 'node:crypto';
import { mkdirSync, readdirSync, rmSync } from 'node:fs';
import { type FileHandle, open, rm, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import type { Database } from 'better-sqlite3';
import {
  type FileRecord,
  type FileTable,
  openFileTable,
  type ServedHeaders,
} from '#cloud/local/files/fileTable';

export interface Upload {
  headers: ServedHeaders;
  metadata: { [key: string]: string };
}

export const md5Of = (bytes: Buffer) => createHash('md5').update(bytes).digest('base64');

/**
 * The bytes lie in a folder under names of our own, everything else in the database. A file exists once the
 * database names its bytes. Bytes that it has never heard of are left alone: the database may be the wrong one.
 */
export function openFileStore(database: Database, folder: string, now: () => number) {
  const table = openFileTable(database);
  mkdirSync(folder, { recursive: true, mode: 0o700 });
  for (const bytes of table.remains()) {
    rmSync(join(folder, bytes), { force: true });
    table.forgetRemains(bytes);
  }
  tellOfStrangers(table, folder);

  /** What can't be removed now goes at the next start. */
  const drop = (bytes: string) =>
    rm(join(folder, bytes), { force: true })
      .then(() => table.forgetRemains(bytes))
      .catch(() => undefined);

  return {
    get: table.get,
    below: table.below,

    /** Asks `judge` in the last moment, since another upload may have taken the name in the meantime. */
    async put(
      name: string,
      content: Buffer | AsyncIterable<Buffer>,
      upload: Upload,
      judge = () => {},
    ): Promise<FileRecord> {
      const bytes = randomUUID();
      let unneeded: string | undefined = bytes;
      table.addRemains(bytes);
      try {
        const { size, md5 } = await writeOut(join(folder, bytes), content);
        const record: FileRecord = {
          name,
          bytes,
          size,
          md5,
          token: randomUUID(),
          ...upload,
          revision: 1,
          createdAt: now(),
          updatedAt: now(),
        };
        judge();
        const former = table.get(name);
        table.save(record);
        unneeded = former?.bytes;
        return record;
      } finally {
        if (unneeded) await drop(unneeded);
      }
    },

    change(record: FileRecord, upload: Upload): FileRecord {
      const changed = { ...record, ...upload, revision: record.revision + 1, updatedAt: now() };
      table.save(changed);
      return changed;
    },

    async remove(record: FileRecord): Promise<void> {
      const bytes = table.remove(record.name);
      if (bytes) await drop(bytes);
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

async function writeOut(path: string, content: Buffer | AsyncIterable<Buffer>) {
  const md5 = createHash('md5');
  let size = 0;
  async function* measured() {
    for await (const part of Buffer.isBuffer(content) ? [content] : content) {
      md5.update(part);
      size += part.length;
      yield part;
    }
  }
  await writeFile(path, measured(), { flush: true });
  return { size, md5: md5.digest('base64') };
}

function tellOfStrangers(table: FileTable, folder: string) {
  const known = new Set(table.below('').map((record) => record.bytes));
  const strangers = readdirSync(folder).filter((found) => !known.has(found)).length;
  if (strangers === 0) return;
  console.warn(
    `${strangers} of the photos and backups in ${folder} are unknown to the database file beside it, which is probably an older copy. They stay there. To have them back, stop the server and put back the newer file.`,
  );
}

export type FileStore = ReturnType<typeof openFileStore>;
