import { expect, test } from 'vitest';
import { acceptedStep, newTotpSecret, stepAt, totpCode } from '#cloud/local/auth/totp';

// The key and the values of RFC 6238, appendix B, as six digits.
const secret = 'GEZDGNBVGY3TQOJQGEZDGNBVGY3TQOJQ';

test.each([
  [59, '287082'],
  [1111111109, '081804'],
  [1234567890, '005924'],
  [20000000000, '353130'],
])('at second %i the apps show %s', (second, code) => {
  expect(totpCode(secret, stepAt(second * 1000))).toBe(code);
});

test('a code is taken a step early or late, and only once', () => {
  const now = 1_800_000_000_000;
  const step = stepAt(now);
  const taken = (offset: number, lastStep = 0) =>
    acceptedStep(secret, totpCode(secret, step + offset), now, lastStep);
  expect([-2, -1, 0, 1, 2].map((offset) => taken(offset))).toEqual([
    undefined,
    step - 1,
    step,
    step + 1,
    undefined,
  ]);
  expect(taken(0, step)).toBeUndefined();
  expect(taken(1, step)).toBe(step + 1);
});

test('new keys are 160 bits in Base32', () => {
  expect(newTotpSecret()).toMatch(/^[A-Z2-7]{32}$/);
  expect(newTotpSecret()).not.toBe(newTotpSecret());
});
