import { createHash } from 'node:crypto';
import { isMap, isStoredDate } from '#/model/record';
import type { Fields } from '#/model/writes';

/**
 * The name of one restored document in one state, `undefined` for a deleted one. The event that comes of it has the
 * same name, and no other event has, so that what colleagues do in the meantime goes its way.
 */
export const restoredMark = (path: string, fields: Fields | undefined): string =>
  createHash('sha256')
    .update(JSON.stringify([path, settled(fields)]))
    .digest('base64url');

/** Dates have a form of their own before they are stored, and keys come back in any order. */
function settled(value: unknown): unknown {
  if (isStoredDate(value)) return settled(value.toDate());
  if (value instanceof Date) return ['date', value.getTime()];
  if (Array.isArray(value)) return ['list', ...value.map(settled)];
  if (!isMap(value)) return value;
  return Object.keys(value)
    .sort()
    .map((key) => [key, settled(value[key])]);
}
