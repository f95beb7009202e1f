import { afterAll, beforeAll, expect, test } from 'vitest';
import {
  addDays,
  addMonths,
  clockOf,
  daysBetween,
  daysInMonth,
  isSameDay,
  momentAt,
  startOfDay,
  startOfPreviousMonth,
  startOfWeek,
} from '#/kit/text/calendar';

const phoneZone = process.env.TZ;
beforeAll(() => {
  process.env.TZ = 'America/New_York';
});
afterAll(() => {
  process.env.TZ = phoneZone;
});

test('the day is that of Turkey on any phone', () => {
  expect(clockOf(new Date('2026-12-31T21:05:00Z'))).toEqual({
    year: 2027,
    month: 1,
    day: 1,
    hour: 0,
    minute: 5,
    weekday: 5,
  });
  expect(startOfDay(new Date('2026-12-31T21:05:00Z')).toISOString()).toBe('2026-12-31T21:00:00.000Z');
  expect(isSameDay(new Date('2026-06-01T20:59:59Z'), new Date('2026-06-01T21:00:00Z'))).toBe(false);
});

test('devices sold before 2016 keep their day in winter time', () => {
  expect(momentAt(2014, 1, 15).toISOString()).toBe('2014-01-14T22:00:00.000Z');
  expect(momentAt(2014, 7, 15).toISOString()).toBe('2014-07-14T21:00:00.000Z');
  expect(momentAt(2016, 2, 1).toISOString()).toBe('2016-01-31T22:00:00.000Z');
  expect(momentAt(2016, 12, 1).toISOString()).toBe('2016-11-30T21:00:00.000Z');
  for (let month = 1; month <= 12; month++) {
    expect(clockOf(momentAt(2015, month, 8, 12, 30))).toMatchObject({ month, day: 8, hour: 12, minute: 30 });
  }
  // The clocks went forward on 29 March 2015: that day had 23 hours.
  expect(daysBetween(momentAt(2015, 3, 30), momentAt(2015, 3, 29))).toBe(1);
  expect(addDays(momentAt(2015, 3, 29), 1)).toEqual(momentAt(2015, 3, 30));
});

test('months are added by the calendar, without seconds', () => {
  const rows: [Date, number, Date][] = [
    [momentAt(2025, 1, 31, 10, 30, 45), 1, momentAt(2025, 2, 28, 10, 30)],
    [momentAt(2024, 3, 31), -1, momentAt(2024, 2, 29)],
    [momentAt(2025, 11, 15), 3, momentAt(2026, 2, 15)],
    [momentAt(2025, 1, 5), -13, momentAt(2023, 12, 5)],
  ];
  for (const [date, months, result] of rows) expect(addMonths(date, months)).toEqual(result);
  expect(startOfPreviousMonth(momentAt(2026, 1, 31, 12))).toEqual(momentAt(2025, 12, 1));
  expect(daysInMonth(momentAt(2024, 2, 10))).toBe(29);
});

test('the week starts on Monday', () => {
  const monday = momentAt(2025, 3, 3);
  expect(startOfWeek(momentAt(2025, 3, 9, 23, 59))).toEqual(monday);
  expect(startOfWeek(monday)).toEqual(monday);
});
