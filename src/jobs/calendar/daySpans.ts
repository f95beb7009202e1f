import { addDays, startOfMonth, startOfWeek } from '#/kit/text/calendar';

/** The end doesn't belong to it. */
interface DaySpan {
  start: Date;
  end: Date;
}

export function weekRange(day: Date): DaySpan {
  const start = startOfWeek(day);
  return { start, end: addDays(start, 7) };
}

/** The whole weeks that show a day's month. */
export function monthGridRange(day: Date): DaySpan {
  const lastDay = addDays(startOfMonth(day, 1), -1);
  return { start: startOfWeek(startOfMonth(day)), end: addDays(startOfWeek(lastDay), 7) };
}

/** The session's list of appointments begins yesterday; what a span shows of the time before is read apart. */
export function partBeforeYesterday({ start, end }: DaySpan, today: Date): DaySpan | undefined {
  const yesterday = addDays(today, -1);
  const olderEnd = end < yesterday ? end : yesterday;
  return start < olderEnd ? { start, end: olderEnd } : undefined;
}
