import { expect, test } from 'vitest';
import { monthPeriodOf, nextPeriod, previousPeriod, weekContaining } from '#/kit/text/periods';

const now = new Date('2027-01-06T12:00+03:00');

test('steps lead back and forth, up to the current month or week', () => {
  const january = monthPeriodOf(now);
  const december = previousPeriod(january);
  expect(december.label).toBe('Aralık 2026');
  expect(nextPeriod(december, now)).toEqual(january);
  expect(nextPeriod(january, now)).toBeUndefined();

  const lastWeek = previousPeriod(weekContaining(now));
  expect(lastWeek.label).toBe('28 Aralık – 3 Ocak');
  expect(nextPeriod(lastWeek, now)).toEqual(weekContaining(now));
});
