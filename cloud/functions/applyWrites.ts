import { FieldChange, type Fields, type Write } from '#/model/writes';
import type { Cloud, FieldValues, Transaction } from '#cloud/functions/cloud';

/** The one place where writes become calls of the server's database client. */
export function applyWrites(
  writes: readonly Write[],
  transaction: Transaction,
  { database, fieldValues }: Pick<Cloud, 'database' | 'fieldValues'>,
): void {
  for (const write of writes) {
    const document = database.doc(write.path);
    if ('set' in write) transaction.set(document, translated(write.set, fieldValues));
    else if ('merge' in write)
      transaction.set(document, translated(write.merge, fieldValues), { merge: true });
    else if ('update' in write) transaction.update(document, translated(write.update, fieldValues));
    else transaction.delete(document);
  }
}

const translated = (fields: Fields, marks: FieldValues): Fields =>
  Object.fromEntries(Object.entries(fields).map(([key, value]) => [key, translatedValue(value, marks)]));

function translatedValue(value: unknown, marks: FieldValues): unknown {
  if (value instanceof FieldChange) return markOf(value, marks);
  // Dates, timestamps and references of the client pass as they are.
  const isPlainMap =
    value !== null && typeof value === 'object' && Object.getPrototypeOf(value) === Object.prototype;
  return isPlainMap ? translated(value as Fields, marks) : value;
}

function markOf({ kind, value }: FieldChange, marks: FieldValues): unknown {
  switch (kind) {
    case 'serverTime':
      return marks.serverTimestamp();
    case 'plus':
      return marks.increment(value as number);
    case 'removed':
      return marks.delete();
    case 'union':
      return marks.arrayUnion(...(value as unknown[]));
    case 'without':
      return marks.arrayRemove(...(value as unknown[]));
  }
}
