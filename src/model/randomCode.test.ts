import { expect, test, vi } from 'vitest';
import { randomCode } from '#/model/randomCode';

test('bytes that would favour the first characters are thrown away', () => {
  const bytes = [248, 255, 0, 30, 31, 247];
  vi.spyOn(crypto, 'getRandomValues').mockImplementation((array) => {
    (array as unknown as Uint8Array)[0] = bytes.shift()!;
    return array;
  });
  expect(randomCode(4)).toBe('a9a9');
  vi.restoreAllMocks();
});
