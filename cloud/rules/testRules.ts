/*
 * Lets tests put yes-or-no questions to the rules using plain objects and user ids. Seeded fields
 * are turned into wire values and held in a map, which the guard reads through `get`. Only `put`
 * changes that map: `writes` describes a batch to the guard and stores nothing, so a later
 * question still sees the old documents. Each answer passes through `allowed`, which tells a
 * refusal from a failure.
 */
import { readFileSync } from 'node:fs';
import type { Filter, StoredDocument, WireFields, WireValue } from '#cloud/local/documents/types';
import { timeOfMicros } from '#cloud/local/documents/values';
import { openGuard } from '#cloud/local/rules/guard';
import type { SignedIn } from '#cloud/local/signedIn';
import { StatusError } from '#cloud/local/status';

export type Plain = { [key: string]: unknown };

export const now = new Date('2026-12-30T09:00:00Z');
const micros = now.getTime() * 1000;

/**
 * Dates and arrays must be tested before the last line, which would take them for maps. The number
 * 2 becomes `integerValue` '2' and 1.5 a `doubleValue`; `undefined` has no wire form and throws.
 */
export function wire(value: unknown): WireValue {
  if (value === null) return { nullValue: null };
  if (typeof value === 'boolean') return { booleanValue: value };
  if (typeof value === 'string') return { stringValue: value };
  if (typeof value === 'number') {
    return Number.isInteger(value) ? { integerValue: String(value) } : { doubleValue: value };
  }
  if (value instanceof Date) return { timestampValue: timeOfMicros(value.getTime() * 1000) };
  if (Array.isArray(value)) return { arrayValue: { values: value.map(wire) } };
  return { mapValue: { fields: wireFields(value as Plain) } };
}
export const wireFields = (fields: Plain): WireFields =>
  Object.fromEntries(Object.entries(fields).map(([key, value]) => [key, wire(value)]));

/**
 * `claims` come last and can override the defaults, but a changed `auth_time` leaves the outer
 * `signedInAt` as it was, one minute before `now` in seconds.
 */
export const person = (uid: string, claims: Plain = {}): SignedIn => {
  const signedInAt = micros / 1e6 - 60;
  const all = { auth_time: signedInAt, firebase: { sign_in_provider: 'password' }, ...claims };
  return { uid, email: `${uid}@example.com`, signedInAt, secondFactor: undefined, claims: all };
};

export const rulesText = (name: string) => readFileSync(new URL(name, import.meta.url), 'utf8');

/** Documents in memory behind the real rules; each question answers whether the rules allow it. */
export function testRules(seed: { [path: string]: Plain }, rules = rulesText('firestore.rules')) {
  const document = (path: string, fields: Plain): StoredDocument => ({
    path,
    fields: wireFields(fields),
    createTime: 1,
    updateTime: 1,
  });
  const documents = new Map(Object.entries(seed).map(([path, fields]) => [path, document(path, fields)]));
  const get = (path: string) => documents.get(path);
  const guard = openGuard({ get }, rules);
  const by = (who: string | SignedIn | undefined) => (typeof who === 'string' ? person(who) : who);

  return {
    get,
    // Replaces the whole document; fields left out are gone, unlike in `writes`.
    put: (path: string, fields: Plain) => void documents.set(path, document(path, fields)),
    reads: (who: string | SignedIn | undefined, path: string) => allowed(() => guard.read(path, by(who))),

    lists(who: string | SignedIn, path: string, fixed: Plain = {}) {
      const at = path.lastIndexOf('/');
      const filters = Object.entries(fixed).map(([fieldPath, value]): Filter => {
        const field = { fieldPath };
        if (value === null) return { unaryFilter: { field, op: 'IS_NULL' } };
        return { fieldFilter: { field, op: Array.isArray(value) ? 'IN' : 'EQUAL', value: wire(value) } };
      });
      // A single filter stands alone, two or more are joined by AND, and with none the query has
      // no `where`.
      const where: Filter | undefined = filters[1] ? { compositeFilter: { op: 'AND', filters } } : filters[0];
      const query = { from: [{ collectionId: path.slice(at + 1) }], ...(where && { where }) };
      // 'users/b/isler' asks for `isler` under 'users/b'. For a top-level 'users' `at` is -1, and
      // `Math.max` keeps the parent empty instead of cutting off the last letter.
      return allowed(() => guard.query({ parent: path.slice(0, Math.max(at, 0)), query }, by(who)));
    },

    /** One batch: fields laid over what is stored (`undefined` takes a key away), or `null` to delete. */
    writes(who: string | SignedIn, batch: { [path: string]: Plain | null }) {
      const changes = Object.entries(batch).map(([path, fields]) => {
        const before = documents.get(path);
        if (!fields) return { path, before, after: undefined };
        // Stored fields are copied into a fresh document, so that the edits below leave `before`
        // and the map untouched. A given key replaces its whole value, nested maps included.
        const after = document(path, {});
        Object.assign(after.fields, before?.fields);
        for (const [key, value] of Object.entries(fields)) {
          if (value === undefined) delete after.fields[key];
          else after.fields[key] = wire(value);
        }
        return { path, before, after };
      });
      return allowed(() => guard.write(changes, [], micros, by(who)));
    },
  };
}

export function allowed(ask: () => void): boolean {
  try {
    ask();
    return true;
  } catch (error) {
    // Other errors are rethrown, or a broken rule or test would pass wherever a refusal is
    // expected.
    if (!(error instanceof StatusError) || error.status !== 'PERMISSION_DENIED') throw error;
    // The hosted cloud would refuse here whatever the rules mean.
    if (error.message.includes('too many')) throw new Error(error.message);
    return false;
  }
}
