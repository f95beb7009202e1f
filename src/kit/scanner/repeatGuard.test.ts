import { expect, test } from 'vitest';
import { repeatGuard } from '#/kit/scanner/repeatGuard';

test('a code held in front of the camera counts once in a second and a half', () => {
  const isNew = repeatGuard();
  const seen = [
    ['a', 0],
    ['a', 1400],
    ['b', 1450],
    ['a', 1460],
    ['a', 2960],
  ] as const;
  expect(seen.map(([code, at]) => isNew(code, at))).toEqual([true, false, true, true, true]);
});
