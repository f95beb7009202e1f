import { expect, test } from 'vitest';
import {
  numberWithAccusative,
  numberWithGenitiveSuffix,
  numberWithPossessive,
} from '#/kit/text/numberWithGenitiveSuffix';

test('a number is spoken before it gets its ending', () => {
  const written = [0, 3, 6, 10, 40, 43, 100, 218, 1000, 2_000_000].map(numberWithGenitiveSuffix).join(' ');
  expect(written).toBe(
    "0'ının 3'ünün 6'sının 10'unun 40'ının 43'ünün 100'ünün 218'inin 1000'inin 2000000'unun",
  );
  expect([0, 2, 3, 6, 10, 40, 100].map(numberWithPossessive).join(' ')).toBe(
    "0'ı 2'si 3'ü 6'sı 10'u 40'ı 100'ü",
  );
  expect([2025, 2026, 2027, 2030].map(numberWithAccusative).join(' ')).toBe("2025'i 2026'yı 2027'yi 2030'u");
});
