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

export const packBackup = async (backup: Backup): Promise<Buffer> => {
  const belgeler = Object.fromEntries(
    Object.entries(backup.belgeler).map(([path, fields]) => [path, withPlainDates(fields)]),
  );
  return promisify(gzip)(JSON.stringify({ surum: version, ...backup, belgeler }));
};

export const unpackedText = async (file: Buffer): Promise<string> =>
  (await promisify(gunzip)(file)).toString('utf8');

export async function unpackBackup(file: Buffer): Promise<Backup> {
  const { surum, ...backup } = JSON.parse(await unpackedText(file));
  if (surum !== version) throw new Error(`This backup has the unknown version ${surum}.`);
  const belgeler = Object.entries(backup.belgeler).map(([path, fields]) => [path, withDates(fields)]);
  return { ...backup, belgeler: Object.fromEntries(belgeler) };
}

/** JSON knows no dates: {"@zaman": "2026-12-30T06:00:00.000Z"} stands for one. */
const dateKey = '@zaman';

function withPlainDates(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(withPlainDates);
  if (isStoredDate(value)) return { [dateKey]: value.toDate().toISOString() };
  return isMap(value) ? mapValues(value, withPlainDates) : value;
}

function withDates(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(withDates);
  if (!isMap(value)) return value;
  const date = typeof value[dateKey] === 'string' ? new Date(value[dateKey]) : undefined;
  // Somebody may have stored a text under this key: it would keep the whole account from coming back.
  return date && !Number.isNaN(date.getTime()) ? date : mapValues(value, withDates);
}

const mapValues = (map: Fields, change: (value: unknown) => unknown): Fields =>
  Object.fromEntries(Object.entries(map).map(([key, value]) => [key, change(value)]));
