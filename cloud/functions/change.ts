import type { RecordKind, RecordOf, Shape } from '#/model/record';
import type { Fields, Write } from '#/model/writes';
import type { DocumentEvent } from '#cloud/functions/trigger';

/** A record as it was and as it is. The first is missing for a new one. */
export interface Change<R> {
  before: R | undefined;
  after: R;
}

/** Undefined for a deletion. */
export function changeOf<S extends Shape>(
  kind: RecordKind<S>,
  { documentId, before, after }: DocumentEvent,
  now: Date,
): Change<RecordOf<RecordKind<S>>> | undefined {
  const recordOf = (fields: Fields) => kind.read(documentId, fields, now) as RecordOf<RecordKind<S>>;
  return after && { before: before && recordOf(before), after: recordOf(after) };
}

/** The new value of a key that changed; undefined while it is the same, and for a new record. */
export const turnedInto = <R, K extends keyof R>({ before, after }: Change<R>, key: K): R[K] | undefined =>
  before && before[key] !== after[key] ? after[key] : undefined;

/** `turnedInto`, but a new record counts as having turned into what it says. */
export const becameOrBegan = <R, K extends keyof R>(change: Change<R>, key: K): R[K] | undefined =>
  change.before ? turnedInto(change, key) : change.after[key];

/** The update that brings a record's fields to these values; none when they stand there already. */
export function changed(path: string, stored: Fields, wanted: Fields): Write[] {
  const update = Object.fromEntries(Object.entries(wanted).filter(([key, value]) => stored[key] !== value));
  return Object.keys(update).length > 0 ? [{ path, update }] : [];
}
