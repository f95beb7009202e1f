/**
 * Writes are plain data: the phone and the server each translate them for their own database client.
 * So the rules that decide what is written need no cloud, and tests compare values.
 */
export class FieldChange {
  constructor(
    readonly kind: 'serverTime' | 'plus' | 'removed' | 'union' | 'without',
    readonly value?: unknown,
  ) {}
}

/** The moment at which the server accepts the write. */
export const serverTime = new FieldChange('serverTime');

/** The key disappears from the document. Only in `merge` and `update`. */
export const removed = new FieldChange('removed');

/** Adds to the stored number; two phones adding at once both count. */
export const plus = (amount: number) => new FieldChange('plus', amount);

/** Adds the elements that the stored list lacks, or takes out every equal one. */
export const union = (...elements: unknown[]) => new FieldChange('union', elements);
export const without = (...elements: unknown[]) => new FieldChange('without', elements);

export type Fields = { [key: string]: unknown };

/**
 * `set` replaces the whole document; `merge` lays its keys (maps included) over what is stored and creates
 * the document when it is missing; `update` changes named fields ("ekip.uid" reaches into a map) and fails
 * with "not-found" on a missing document, and so does its whole batch.
 */
export type Write =
  | { path: string; set: Fields }
  | { path: string; merge: Fields }
  | { path: string; update: Fields }
  | { path: string; delete: true };
