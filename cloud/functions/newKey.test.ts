import { expect, test } from 'vitest';
import { newKey } from '#cloud/functions/newKey';

test('no address loses its last sign in a message', () => {
  const keys = Array.from({ length: 2000 }, newKey);
  expect(keys.filter((key) => !/^[\w-]{23}\w$/.test(key))).toEqual([]);
});
