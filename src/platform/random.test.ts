import { expect, test, vi } from 'vitest';
import { randomHex, randomText } from './random';

test('bytes that would favour the first characters are thrown away', () => {
  const bytes = [248, 255, 0, 30, 31, 247];
  vi.spyOn(crypto, 'getRandomValues').mockImplementation((array) => {
    (array as unknown as Uint8Array)[0] = bytes.shift()!;
    return array;
  });
  expect(randomText(4, 'ABCDEFGHJKMNPQRSTUVWXYZ23456789')).toBe('A9A9');
  vi.restoreAllMocks();
});

test('every byte gives two digits', () => {
  expect(randomHex(16)).toMatch(/^[0-9a-f]{32}$/);
});
