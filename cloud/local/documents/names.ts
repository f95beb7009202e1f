import { isPossibleId, isTooLong } from '#cloud/functions/possibleId';
import { limits } from '#cloud/local/limits';
import { StatusError } from '#cloud/local/status';

/** Wrong input is always told apart from our own faults: a client repeats what fails with INTERNAL for ever. */
export function refuse(message: string): never {
  throw new StatusError('INVALID_ARGUMENT', message);
}

/** Reads a request of unknown form: where it lacks what must be there, it is the request that is wrong. */
export function readInput<T>(read: () => T): T {
  try {
    return read();
  } catch (error) {
    if (error instanceof TypeError) refuse(`Malformed request: ${error.message}`);
    throw error;
  }
}

/** A list as somebody sent it, refused for its length before anybody looks into it. */
export function listUpTo<T>(most: number, what: string, list: T[]): T[] {
  if (!Array.isArray(list)) refuse(`The ${what} must be a list.`);
  return list.length > most ? refuse(`One request takes at most ${most} ${what}.`) : list;
}

const nameStart = /^projects\/[^/]+\/databases\/[^/]+\/documents(?:\/|$)/;

/** "projects/…/documents/users/abc" → "users/abc"; the database itself is "". */
export function pathOfName(name: unknown): string {
  const start = typeof name === 'string' ? nameStart.exec(name) : null;
  if (!start) refuse(`Not the name of a document: ${shown(name)}`);
  return start.input.slice(start[0].length);
}

/** "projects/…/databases/(default)" → what stands before the paths in this client's names. Each document repeats it. */
export function rootOfDatabase(name: unknown): string {
  const isOne = typeof name === 'string' && /^projects\/[^/]+\/databases\/[^/]+$/.test(name);
  if (!isOne || name.length > limits.databaseName) refuse(`Not the name of a database: ${shown(name)}`);
  return `${name}/documents`;
}

export function nameOfPath(path: string): string {
  return `projects/local/databases/(default)/documents${path && `/${path}`}`;
}

/** What a path lies in: "users/abc/stok/x" → "users/abc/stok" → "users/abc" → "users" → "". */
export const collectionOf = (path: string): string => path.slice(0, Math.max(0, path.lastIndexOf('/')));

/** The last word of a path: a document's or a collection's id. */
export const idOf = (path: string): string => path.slice(path.lastIndexOf('/') + 1);

export function checkDocumentPath(path: string): string {
  const segments = path.split('/');
  if (segments.length % 2 !== 0) refuse(`Not the path of a document: ${shown(path)}`);
  if (path.length > 6144) refuse('The name of a document is longer than 6 KiB.');
  for (const segment of segments) checkId(segment);
  return path;
}

export function checkId(id: unknown): string {
  if (typeof id !== 'string' || !isPossibleId(id)) refuse(`Not a possible id: ${shown(id)}`);
  return id;
}

export function checkFieldName(name: string): void {
  if (name === '' || isReserved(name) || isTooLong(name) || hasHalfCharacter(name)) {
    refuse(`Not a possible field name: ${shown(name)}`);
  }
}

// "__proto__" is among them, so that a field can never reach into an object's own works.
const isReserved = (text: string) => /^__.*__$/s.test(text);
// Half of a surrogate pair has no UTF-8 form: two different ids would become the same text on the disk.
const hasHalfCharacter = (text: string) => /\p{Surrogate}/u.test(text);

/** The segments of "kalemler.`a.b`.tutar". */
export function parseFieldPath(text: unknown): string[] {
  const path = typeof text === 'string' ? text : refuse('A field path must be a text.');
  const segments: string[] = [];
  const segment = /(?:([a-zA-Z_][a-zA-Z_0-9]*)|`((?:[^`\\]|\\.)+)`)(\.|$)/suy;
  for (let more = true; more; ) {
    const found = segment.exec(path) ?? refuse(`Not a field path: ${shown(path)}`);
    segments.push(found[1] ?? found[2]!.replace(/\\(.)/gsu, '$1'));
    more = found[3] === '.';
  }
  return segments;
}

export const writeFieldPath = (segments: string[]): string =>
  segments
    .map((segment) =>
      /^[a-zA-Z_][a-zA-Z_0-9]*$/.test(segment) ? segment : `\`${segment.replace(/[\\`]/g, '\\$&')}\``,
    )
    .join('.');

const shown = (value: unknown) =>
  typeof value === 'string' ? JSON.stringify(value.slice(0, 200)) : typeof value;
