import type { Database } from 'better-sqlite3';

/** The standard headers that a file is served with, by their names in the client's protocol. */
export interface ServedHeaders {
  contentType: string;
  cacheControl?: string;
  contentDisposition?: string;
  contentEncoding?: string;
  contentLanguage?: string;
}
export interface FileRecord {
  /** The path that clients know it by. Only ever text, never a path of this machine. */
  name: string;
  /** The name of its bytes in our folder. */
  bytes: string;
  size: number;
  md5: string;
  /** Opens the file without a sign-in: part of the links that the client makes. */
  token: string;
  headers: ServedHeaders;
  metadata: { [key: string]: string };
  /** How often headers and metadata were set. */
  revision: number;
  createdAt: number;
  updatedAt: number;
}
type Row = Omit<FileRecord, 'headers' | 'metadata'> & { headers: string; metadata: string };

const tables = `
  CREATE TABLE IF NOT EXISTS files (
    name TEXT PRIMARY KEY,
    bytes TEXT NOT NULL,
    size INTEGER NOT NULL,
    md5 TEXT NOT NULL,
    token TEXT NOT NULL,
    headers TEXT NOT NULL,
    metadata TEXT NOT NULL,
    revision INTEGER NOT NULL,
    createdAt INTEGER NOT NULL,
    updatedAt INTEGER NOT NULL
  ) STRICT;
  CREATE TABLE IF NOT EXISTS fileRemains (bytes TEXT PRIMARY KEY) STRICT;
  CREATE TABLE IF NOT EXISTS fileLinks (
    token TEXT PRIMARY KEY,
    name TEXT NOT NULL,
    expires INTEGER NOT NULL
  ) STRICT;
`;

const recordOf = (row: Row): FileRecord => ({
  ...row,
  headers: JSON.parse(row.headers),
  metadata: JSON.parse(row.metadata),
});

export function openFileTable(database: Database) {
  database.exec(tables);
  const get = database.prepare<[string], Row>('SELECT * FROM files WHERE name = ?');
  const below = database.prepare<[string, string], Row>(
    'SELECT * FROM files WHERE name >= ? AND name < ? ORDER BY name',
  );
  const save = database.prepare(
    `INSERT OR REPLACE INTO files VALUES
     (@name, @bytes, @size, @md5, @token, @headers, @metadata, @revision, @createdAt, @updatedAt)`,
  );
  const remove = database.prepare('DELETE FROM files WHERE name = ?');
  const remains = database.prepare<[], string>('SELECT bytes FROM fileRemains').pluck();
  const addRemains = database.prepare('INSERT OR IGNORE INTO fileRemains VALUES (?)');
  const forgetRemains = database.prepare('DELETE FROM fileRemains WHERE bytes = ?');
  const saveLink = database.prepare('INSERT INTO fileLinks VALUES (?, ?, ?)');
  const forgetLinks = database.prepare('DELETE FROM fileLinks WHERE expires <= ?');
  const link = database.prepare('SELECT 1 FROM fileLinks WHERE token = ? AND name = ? AND expires > ?');

  return {
    get(name: string): FileRecord | undefined {
      const row = get.get(name);
      return row && recordOf(row);
    },
    /** All whose name begins with the prefix, in the order of their names. */
    below: (prefix: string) => below.all(prefix, `${prefix}\u{10ffff}`).map(recordOf),
    /** With both, the bytes that the name had until now become remains. */
    save: database.transaction((record: FileRecord): void => {
      const former = get.get(record.name);
      if (former && former.bytes !== record.bytes) addRemains.run(former.bytes);
      forgetRemains.run(record.bytes);
      save.run({
        ...record,
        headers: JSON.stringify(record.headers),
        metadata: JSON.stringify(record.metadata),
      });
    }),
    remove: database.transaction((name: string): string | undefined => {
      const bytes = get.get(name)?.bytes;
      if (bytes) addRemains.run(bytes);
      remove.run(name);
      return bytes;
    }),

    /** Bytes in our folder that are to go, unless a record comes to name them. */
    remains: () => remains.all(),
    addRemains: (bytes: string) => void addRemains.run(bytes),
    forgetRemains: (bytes: string) => void forgetRemains.run(bytes),

    saveLink(token: string, name: string, expires: number, now: number): void {
      forgetLinks.run(now);
      saveLink.run(token, name, expires);
    },
    hasLink: (token: string, name: string, now: number) => link.get(token, name, now) !== undefined,
  };
}
export type FileTable = ReturnType<typeof openFileTable>;
