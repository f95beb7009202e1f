/*
 * Checks that a record is known by the same mark before and after it is stored, though its dates
 * change form and its keys change order.
 */
import { expect, test } from 'vitest';
import { restoredMark } from '#cloud/hosted/restoredMark';

const day = new Date('2026-12-30T09:00:00Z');
const path = 'users/b/stok/vida';

test('the event of a restored document is known by what it holds, and only that one', () => {
  const restored = { ad: 'Vida', miktar: 5, hareket: { an: day, kalemler: [{ n: 1 }, null] } };
  const stored = {
    hareket: { kalemler: [{ n: 1 }, null], an: { toDate: () => new Date(day) } },
    miktar: 5,
    ad: 'Vida',
  };
  const mark = restoredMark(path, restored);
  expect(restoredMark(path, stored)).toBe(mark);
  const others: [string, object | undefined][] = [
    ['users/b/stok/boru', stored],
    [path, { ...stored, miktar: 4 }],
    [path, { ...stored, miktar: '5' }],
    [path, {}],
    [path, undefined],
  ];
  // Six means that the five others differ from `mark` and from each other: another path, another
  // number, text for a number, an empty document and a deleted one.
  expect(
    new Set([mark, ...others.map(([at, fields]) => restoredMark(at, fields && { ...fields }))]).size,
  ).toBe(6);
});
