import { expect, test } from 'vitest';
import { momentAt } from '#/kit/text/calendar';
import {
  formatDate,
  formatDateDdMmYyyy,
  formatDateTimeLong,
  formatDayMonthWeekday,
  formatDayRelative,
  formatMonthYear,
  greetingForTime,
  monthKey,
  relativeDayAndTime,
  relativeDayText,
} from '#/kit/text/dates';
import {
  formatDurationMinutes,
  formatMinutesSeconds,
  formatMinutesShort,
  formatMonthsPeriod,
  monthsPeriodLabel,
} from '#/kit/text/durations';
import { monthPeriodOf, weekContaining } from '#/kit/text/periods';

const march = (day: number, hour = 0, minute = 0) => momentAt(2025, 3, day, hour, minute);

test('dates are written in Turkish', () => {
  const date = march(5, 9, 5);
  expect(formatDateDdMmYyyy(date)).toBe('05.03.2025');
  expect(formatDateTimeLong(date)).toBe('5 Mart 2025 09:05');
  expect(formatDayMonthWeekday(date)).toBe('5 Mart Çarşamba');
  expect(formatMonthYear(date)).toBe('Mart 2025');
  expect(monthKey(date)).toBe('2025-03');
  expect(formatDate(march(8), 'EEE d MMM')).toBe('Cmt 8 Mar');
});

test('days near today are told by their distance', () => {
  const now = march(12, 23, 30);
  expect([11, 12, 13, 14].map((day) => relativeDayText(march(day), now))).toEqual([
    '1 gün geçti',
    'bugün',
    'yarın',
    '2 gün sonra',
  ]);
  expect([11, 12, 13].map((day) => formatDayRelative(march(day), now))).toEqual([
    '11 Mart Salı',
    'Bugün · 12 Mart Çarşamba',
    'Yarın · 13 Mart Perşembe',
  ]);
  expect([5, 6, 10, 11, 12].map((day) => relativeDayAndTime(march(day, 9, 5), now))).toEqual([
    '5 Mart 09:05',
    'Perşembe 09:05',
    'Pazartesi 09:05',
    'Dün 09:05',
    '12 Mart 09:05',
  ]);
});

test('the greeting follows the hour', () => {
  const rows: [number, number, string][] = [
    [4, 59, 'İyi geceler'],
    [5, 0, 'Günaydın'],
    [11, 0, 'İyi çalışmalar'],
    [17, 59, 'İyi çalışmalar'],
    [18, 0, 'İyi akşamlar'],
  ];
  for (const [hour, minute, text] of rows) expect(greetingForTime(march(5, hour, minute))).toBe(text);
});

test('months and weeks name themselves and end before the next', () => {
  expect(monthPeriodOf(momentAt(2025, 12, 20))).toEqual({
    start: momentAt(2025, 12, 1),
    end: momentAt(2026, 1, 1),
    label: 'Aralık 2025',
    weekly: false,
  });
  expect(weekContaining(march(9, 22))).toEqual({
    start: march(3),
    end: march(10),
    label: '3 Mart – 9 Mart',
    weekly: true,
  });
});

test('durations and intervals', () => {
  expect([59, 60, 90, 135].map(formatMinutesShort)).toEqual(['59 dk', '1 sa', '1 sa 30 dk', '2 sa 15 dk']);
  expect([30, 60, 90, 135].map(formatDurationMinutes)).toEqual(['30 dk', '1 sa', '1,5 sa', '2 sa 15 dk']);
  expect([65, 6000].map(formatMinutesSeconds)).toEqual(['01:05', '100:00']);
  expect([6, 12, 24].map(monthsPeriodLabel)).toEqual(['6 aylık', 'yıllık', '2 yıllık']);
  expect([0, 12, 18, 36].map(formatMonthsPeriod)).toEqual(['Yok', '1 yıl', '18 ay', '3 yıl']);
});
