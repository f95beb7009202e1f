import { expect, test } from 'vitest';
import { randomHex } from '#/platform/random';

test('every byte gives two digits', () => {
  expect(randomHex(16)).toMatch(/^[0-9a-f]{32}$/);
});
