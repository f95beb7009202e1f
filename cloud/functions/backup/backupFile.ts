import { promisify } from 'node:util';
import { gunzip, gzip } from 'node:zlib';
import { isMap, isStoredDate } from '#/model/record';
import type { Fields } from '#/model/writes';

/** Everything of one account but its photos, which are kept beside it. */
export interface Backup {
  uid: string;
  /** Of the account and, for a business, of its staff. */
  girisler: { uid: string; eposta: string }[];
  belgeler: { [path: string]: Fields };
}

const version = 1;

export const packBackup = (backup: Backup): Promise<Buffer> =>
  promisify(gzip)(JSON.stringify({ surum: version, ...backup }, withPlainDate));

export const unpackedText = async (file: Buffer): Promise<string> =>
  (await promisify(gunzip)(file)).toString('utf8');

export async function unpackBackup(file: Buffer): Promise<Backup> {
  const { surum, ...backup } = JSON.parse(await unpackedText(file), withDate);
  if (surum !== version) throw new Error(`This backup has the unknown version ${surum}.`);
  return backup;
}

/** JSON knows no dates: {"@zaman": "2026-12-30T06:00:00.000Z"} stands for one. */
const dateKey = '@zaman';

/** `this` has the value as it is stored; a date may have made something else of itself for JSON already. */
function withPlainDate(this: Fields, key: string, value: unknown): unknown {
  const stored = this[key];
  return isStoredDate(stored) ? { [dateKey]: stored.toDate().toISOString() } : value;
}

function withDate(_key: string, value: unknown): unknown {
  const time = isMap(value) ? value[dateKey] : undefined;
  const date = typeof time === 'string' ? new Date(time) : undefined;
  // Somebody may have stored a text under this key: it would keep the whole account from coming back.
  return date && !Number.isNaN(date.getTime()) ? date : value;
}
