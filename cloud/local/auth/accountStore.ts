/*
 * Keeps accounts, their second factors and their sessions in three SQLite tables, and gives plain
 * functions to read, save and remove them. Opening creates what is missing and prepares each
 * statement once for the life of the connection. Rows are saved whole, under their id. Factors and
 * sessions refer to an account, and better-sqlite3 enforces such references by default, so the
 * account has to be saved first.
 */
import type { Database } from 'better-sqlite3';
import type { Session } from '#cloud/local/auth/tokens';

/** Times in milliseconds, except those of sessions. */
export interface StoredAccount {
  uid: string;
  email: string;
  name: string;
  /** Null for a restored account that hasn't been given one yet. */
  password: string | null;
  /**
   * A number, because better-sqlite3 refuses to bind true and false.
   */
  disabled: 0 | 1;
  createdAt: number;
  signedInAt: number;
}
export interface StoredFactor {
  id: string;
  uid: string;
  name: string;
  secret: string;
  lastStep: number;
  startedAt: number;
  /** 0 until the person has shown a first code of it. */
  confirmed: 0 | 1;
}
export interface StoredSession extends Session {
  /** 0 while it waits for the code of the second factor. */
  confirmed: 0 | 1;
}

/**
 * `IF NOT EXISTS` leaves a table that is already there as it is: a column added here doesn't reach
 * an existing database.
 */
const tables = `
  CREATE TABLE IF NOT EXISTS accounts (
    uid TEXT PRIMARY KEY,
    email TEXT NOT NULL UNIQUE,
    name TEXT NOT NULL,
    password TEXT,
    disabled INTEGER NOT NULL,
    createdAt INTEGER NOT NULL,
    signedInAt INTEGER NOT NULL
  ) STRICT;
  CREATE TABLE IF NOT EXISTS accountFactors (
    id TEXT PRIMARY KEY,
    uid TEXT NOT NULL REFERENCES accounts ON DELETE CASCADE,
    name TEXT NOT NULL,
    secret TEXT NOT NULL,
    lastStep INTEGER NOT NULL,
    startedAt INTEGER NOT NULL,
    confirmed INTEGER NOT NULL
  ) STRICT;
  CREATE INDEX IF NOT EXISTS accountFactorsByUid ON accountFactors (uid);
  CREATE TABLE IF NOT EXISTS accountSessions (
    id TEXT PRIMARY KEY,
    uid TEXT NOT NULL REFERENCES accounts ON DELETE CASCADE,
    signedInAt INTEGER NOT NULL,
    factorId TEXT,
    confirmed INTEGER NOT NULL
  ) STRICT;
  CREATE INDEX IF NOT EXISTS accountSessionsByUid ON accountSessions (uid);
`;

export function openAccountStore(database: Database) {
  // Has to come before the statements, since preparing one fails while its table is missing.
  database.exec(tables);
  const save = <T extends object>(table: string, columns: (keyof T & string)[]) => {
    const statement = database.prepare(
      `INSERT INTO ${table} (${columns}) VALUES (${columns.map((column) => `@${column}`)})
       ON CONFLICT (${columns[0]}) DO UPDATE SET ${columns.map((column) => `${column} = @${column}`)}`,
    );
    // The row needs a value for each column, null included; a missing one throws.
    return (row: T) => void statement.run(row);
  };
  const byUid = database.prepare<[string], StoredAccount>('SELECT * FROM accounts WHERE uid = ?');
  // Upper and lower case count as different here and in the UNIQUE rule.
  const byEmail = database.prepare<[string], StoredAccount>('SELECT * FROM accounts WHERE email = ?');
  const remove = database.prepare('DELETE FROM accounts WHERE uid = ?');
  // Finds unconfirmed factors too, unlike the list below, which has only confirmed ones, oldest
  // first.
  const factor = database.prepare<[string], StoredFactor>('SELECT * FROM accountFactors WHERE id = ?');
  const factors = database.prepare<[string], StoredFactor>(
    'SELECT * FROM accountFactors WHERE uid = ? AND confirmed = 1 ORDER BY startedAt',
  );
  const forgetUnfinishedFactors = database.prepare(
    'DELETE FROM accountFactors WHERE uid = ? AND confirmed = 0',
  );
  const session = database.prepare<[string], StoredSession>('SELECT * FROM accountSessions WHERE id = ?');
  // The session whose id is the second value stays.
  const endSessions = database.prepare('DELETE FROM accountSessions WHERE uid = ? AND id <> ?');
  // The limit is compared with `signedInAt` of sessions, so it has to be in their unit, not in
  // that of accounts. A session exactly at the limit stays.
  const endUnconfirmed = database.prepare(
    'DELETE FROM accountSessions WHERE uid = ? AND confirmed = 0 AND signedInAt < ?',
  );

  return {
    byUid: (uid: string) => byUid.get(uid),
    byEmail: (email: string) => byEmail.get(email),
    save: save<StoredAccount>('accounts', [
      'uid',
      'email',
      'name',
      'password',
      'disabled',
      'createdAt',
      'signedInAt',
    ]),
    /** Takes the factors and sessions along. */
    remove: (uid: string) => void remove.run(uid),

    factor: (id: string) => factor.get(id),
    factors: (uid: string) => factors.all(uid),
    saveFactor: save<StoredFactor>('accountFactors', [
      'id',
      'uid',
      'name',
      'secret',
      'lastStep',
      'startedAt',
      'confirmed',
    ]),
    forgetUnfinishedFactors: (uid: string) => void forgetUnfinishedFactors.run(uid),

    session: (id: string) => session.get(id),
    saveSession: save<StoredSession>('accountSessions', ['id', 'uid', 'signedInAt', 'factorId', 'confirmed']),
    endSessions: (uid: string, except = '') => void endSessions.run(uid, except),
    endUnconfirmedSessions: (uid: string, before: number) => void endUnconfirmed.run(uid, before),
  };
}
export type AccountStore = ReturnType<typeof openAccountStore>;
