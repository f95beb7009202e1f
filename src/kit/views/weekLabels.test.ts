import { expect, test } from 'vitest';
import { momentAt } from '#/kit/text/calendar';
import { formatDateDdMmYyyy } from '#/kit/text/dates';
import { dayHeadingLabel, weekDaysOf, weekRangeLabel } from '#/kit/views/weekLabels';

test('a Sunday belongs to the Monday before it, also across the year', () => {
  const days = weekDaysOf(momentAt(2026, 1, 4, 15)).map(formatDateDdMmYyyy);
  expect([days[0], days[6]]).toEqual(['29.12.2025', '04.01.2026']);
});

test.each([
  [momentAt(2025, 3, 5), '3 – 9 Mart'],
  [momentAt(2022, 3, 1), '28 Şubat – 6 Mart'],
  [momentAt(2025, 12, 31), '29 Aralık – 4 Ocak'],
])('week of %s', (day, label) => {
  expect(weekRangeLabel(day)).toBe(label);
});

test.each([
  [4, 'Dün · 4 Mart Salı'],
  [5, 'Bugün · 5 Mart Çarşamba'],
  [6, 'Yarın · 6 Mart Perşembe'],
  [7, '7 Mart Cuma'],
])('%i March, seen on 5 March', (day, label) => {
  expect(dayHeadingLabel(momentAt(2025, 3, day), momentAt(2025, 3, 5, 23, 59))).toBe(label);
});
