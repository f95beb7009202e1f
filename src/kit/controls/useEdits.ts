import { useState } from 'react';

interface Edits<T> {
  /** What the fields show. */
  values: T;
  /** Only what was typed and isn't stored so. */
  changed: Partial<T>;
  isDirty: boolean;
  edit(changes: Partial<T>): void;
  discard(): void;
}

/**
 * Typing over a record that lives on: fields that nobody touched follow it, so that saving doesn't put back what
 * another phone has changed meanwhile. What is stored as it was typed is no edit any more.
 */
export function useEdits<T extends object>(stored: T): Edits<T> {
  const [edits, setEdits] = useState<Partial<T>>({});
  const changed = Object.fromEntries(
    Object.entries(edits).filter(([key, value]) => !isSame(value, stored[key as keyof T])),
  ) as Partial<T>;
  const isDirty = Object.keys(changed).length > 0;
  if (Object.keys(edits).length > Object.keys(changed).length) setEdits(changed);
  return {
    values: { ...stored, ...changed },
    changed,
    isDirty,
    edit: (changes) => setEdits((before) => ({ ...before, ...changes })),
    discard: () => setEdits({}),
  };
}

const isSame = (a: unknown, b: unknown) =>
  a === b || (a instanceof Date && b instanceof Date && a.getTime() === b.getTime());
