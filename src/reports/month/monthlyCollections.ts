import { addDays, clockOf, startOfMonth } from '#/kit/text/calendar';
import { formatDate, formatDateDdMmYyyy, formatDayMonth, formatMonthYear, monthKey } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { formatNumberTr } from '#/kit/text/numbers';
import type { CollectionRecord } from '#/model/collection';
import type { Bar } from '#/reports/month/BarChart';

type Collected = Pick<CollectionRecord, 'tarih' | 'tutar'>;

function sumsBy(collections: readonly Collected[], keyOf: (date: Date) => string): Map<string, number> {
  const sums = new Map<string, number>();
  for (const { tarih, tutar } of collections) sums.set(keyOf(tarih), (sums.get(keyOf(tarih)) ?? 0) + tutar);
  return sums;
}

/** The month of the report and the five before it. */
export function sixMonthBars(collections: readonly Collected[], month: Date): Bar[] {
  const sums = sumsBy(collections, monthKey);
  return [-5, -4, -3, -2, -1, 0].map((back) => {
    const start = startOfMonth(month, back);
    const value = sums.get(monthKey(start)) ?? 0;
    return {
      key: back,
      value,
      label: formatDate(start, 'MMM'),
      text: value > 0 ? formatNumberTr(value) : '',
      tip: `${formatMonthYear(start)}: ${formatLira(value)}`,
      isCurrent: back === 0,
    };
  });
}

/** Each day of the month, up to today. */
export function dailyBars(collections: readonly Collected[], today: Date): Bar[] {
  const sums = sumsBy(collections, formatDateDdMmYyyy);
  const { day: last } = clockOf(today);
  return Array.from({ length: last }, (_, index) => {
    const date = addDays(today, index + 1 - last);
    const value = sums.get(formatDateDdMmYyyy(date)) ?? 0;
    const day = index + 1;
    return {
      key: day,
      value,
      label: day === last ? 'Bugün' : isLabelled(day, last) ? String(day) : '',
      tip: `${formatDayMonth(date)}: ${formatLira(value)}`,
      isCurrent: day === last,
    };
  });
}

/** Weeks apart; close to "Bugün" there is no room. */
const isLabelled = (day: number, last: number) => day % 7 === 1 && last - day > 2;
