/*
 * Checks when `listedSince` leaves the sum to the server: a full list names its last day, an
 * incomplete one gives some date even when empty.
 */
import { expect, test } from 'vitest';
import { listedSince } from '#/payroll/balance/staffRecords';

/**
 * Months count from 0 here, so 2 is March.
 */
const march = (day: number) => new Date(Date.UTC(2026, 2, day));

test('a balance is added up on the phone only from lists that are all here', () => {
  const since = (days: number[], isComplete: boolean) =>
    listedSince({ list: { records: days.map(march), isComplete }, most: 2, dayOf: (day) => day });
  expect(since([5], true)).toBeUndefined();
  expect(since([5, 3], true)).toEqual(march(3));
  expect(since([5], false)).toBeInstanceOf(Date);
  expect(since([], false)).toBeInstanceOf(Date);
});
