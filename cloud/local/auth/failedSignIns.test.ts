import { beforeEach, expect, test, vi } from 'vitest';
import { FailedSignIns } from '#cloud/local/auth/failedSignIns';

const minute = 60_000;
let now = 0;
let failures: FailedSignIns;
beforeEach(() => {
  now = Date.UTC(2026, 11, 30);
  failures = new FailedSignIns(() => now);
});
const ali = { email: 'ali@ortafel.test', device: '192.168.1.5' };
/** How many of so many wrong attempts are let through. */
const allowed = (count: number, attempt: (n: number) => boolean) =>
  Array.from({ length: count }, (_, n) => attempt(n)).filter(Boolean).length;

const getIn = (attempt: typeof ali) => {
  failures.begin(attempt);
  failures.takeBack(attempt);
  failures.forgive(attempt);
};

test('a device can’t try one password after the other with ever new names', () => {
  const device = (n: number) => `2001:db8:1:2::${n}`;
  expect(allowed(60, (n) => failures.begin({ device: device(n), email: `biri${n}` }))).toBe(50);
  getIn({ ...ali, email: 'veli' });
  expect(allowed(60, (n) => failures.begin({ ...ali, email: `biri${n}` }))).toBe(50);
  expect(failures.begin(ali)).toBe(false);
  expect(failures.begin({ ...ali, email: 'veli' })).toBe(true);
  now += 5 * minute;
  expect(failures.begin(ali)).toBe(true);
});

test('very many devices together can’t either, and the person gets in where he did before', () => {
  getIn(ali);
  expect(allowed(300, (n) => failures.begin({ ...ali, device: `10.0.0.${n % 100}` }))).toBe(200);
  expect(failures.begin({ ...ali, device: '192.168.1.7' })).toBe(false);
  expect(failures.begin(ali)).toBe(true);
});

test('who knows the password has thirty codes in a row, then one an hour, and it is told', () => {
  const told = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const patient = (count: number) =>
    allowed(count, () => {
      now += minute;
      return failures.beginCode(ali);
    });
  expect(patient(59)).toBe(30);
  expect(patient(120)).toBe(2);
  expect(told).toHaveBeenCalledOnce();
  told.mockRestore();

  const other = { ...ali, device: '192.168.1.7' };
  expect(failures.beginCode(other)).toBe(false);
  now += 60 * minute;
  expect(failures.beginCode(other)).toBe(true);
  failures.takeBack(other);
  failures.forgive(other);
  expect(patient(20)).toBe(20);
});
