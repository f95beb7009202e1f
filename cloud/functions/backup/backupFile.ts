import { createHash } from 'node:crypto';
import { pipeline, type Readable, type Transform } from 'node:stream';
import { createGunzip, createGzip } from 'node:zlib';
import { isMap, isStoredDate } from '#/model/record';
import type { Fields } from '#/model/writes';

/** What stands before the documents: the account's uid, and the sign-ins of it and its staff. */
export interface BackupHead {
  uid: string;
  girisler: { uid: string; eposta: string }[];
}
export type BackedUp = [path: string, fields: Fields];

const version = 1;

/**
 * One document a line, so that nobody needs to have them all in memory. The whole is JSON all the same, as in older
 * files, which have everything in one line.
 */
export async function* backupText(head: BackupHead, pages: AsyncIterable<BackedUp[]>): AsyncIterable<string> {
  const start = JSON.stringify({ surum: version, ...head, belgeler: {} });
  yield start.slice(0, -'}}'.length);
  let before = '\n';
  for await (const page of pages) {
    let text = '';
    for (const [path, fields] of page) {
      text += `${before}${JSON.stringify(path)}:${textOf(fields)}`;
      before = ',\n';
    }
    yield text;
  }
  yield '\n}}';
}

const textOf = (fields: Fields) => JSON.stringify(fields, withPlainDate);

/** Equal for equal content, read from a file or from the database. */
export const markOf = (fields: Fields) => createHash('md5').update(textOf(fields)).digest('base64');

/** The head, then each document when it is asked for. */
export async function openBackup(packed: AsyncIterable<Buffer>) {
  const lines = linesOf(unpacked(packed));
  const first: string = (await lines.next()).value ?? '';
  const isWhole = first.endsWith('}}');
  const { surum, belgeler, ...head } = JSON.parse(isWhole ? first : `${first}}}`, withDate);
  if (surum !== version) throw new Error(`This backup has the unknown version ${surum}.`);
  async function* documents(): AsyncIterable<BackedUp> {
    yield* Object.entries(belgeler as { [path: string]: Fields });
    for await (const line of lines) {
      if (line !== '}}') yield* Object.entries<Fields>(JSON.parse(`{${line.replace(/,$/, '')}}`, withDate));
    }
  }
  return { head: head as BackupHead, documents: documents() };
}

export const packed = (text: AsyncIterable<string>): Readable => through(createGzip(), text);

export function unpacked(file: AsyncIterable<Buffer>): Readable {
  return through(createGunzip(), file).setEncoding('utf8');
}

/** What fails on either side of it fails on both. */
const through = (change: Transform, source: AsyncIterable<unknown>) => pipeline(source, change, () => {});

/** Only "\n" ends one: the texts of a business hold other signs that pass for an end elsewhere. */
async function* linesOf(text: AsyncIterable<string>): AsyncGenerator<string> {
  let rest = '';
  for await (const part of text) {
    const lines = part.split('\n');
    lines[0] = rest + lines[0];
    rest = lines.pop()!;
    yield* lines;
  }
  yield rest;
}

/** JSON knows no dates: {"@zaman": "2026-12-30T06:00:00.000Z"} stands for one. */
const dateKey = '@zaman';

/** `this` has the value as it is stored; a date may have made something else of itself for JSON already. */
function withPlainDate(this: Fields, key: string, value: unknown): unknown {
  const stored = this[key];
  const date = isStoredDate(stored) ? stored.toDate() : stored;
  return date instanceof Date ? { [dateKey]: date.toISOString() } : value;
}

function withDate(_key: string, value: unknown): unknown {
  const time = isMap(value) ? value[dateKey] : undefined;
  const date = typeof time === 'string' ? new Date(time) : undefined;
  // Somebody may have stored a text under this key: it would keep the whole account from coming back.
  return date && !Number.isNaN(date.getTime()) ? date : value;
}
