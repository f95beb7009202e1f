import { addDays, clockOf, daysBetween, startOfWeek } from '#/kit/text/calendar';
import { formatDayMonth, formatDayMonthWeekday, formatDayRelative } from '#/kit/text/dates';

/** Monday to Sunday, each at midnight. */
export function weekDaysOf(day: Date): Date[] {
  const monday = startOfWeek(day);
  return Array.from({ length: 7 }, (_, index) => addDays(monday, index));
}

/** "3 – 9 Mart", or "28 Şubat – 6 Mart". */
export function weekRangeLabel(day: Date): string {
  const monday = startOfWeek(day);
  const sunday = addDays(monday, 6);
  const sameMonth = clockOf(monday).month === clockOf(sunday).month;
  return `${sameMonth ? clockOf(monday).day : formatDayMonth(monday)} – ${formatDayMonth(sunday)}`;
}

export const dayHeadingLabel = (day: Date, today: Date) =>
  daysBetween(day, today) === -1 ? `Dün · ${formatDayMonthWeekday(day)}` : formatDayRelative(day, today);

/** How a screen reader names a day of the strip. */
export const weekDayLabel = (day: Date, { isToday, hasWork }: { isToday: boolean; hasWork: boolean }) =>
  `${formatDayMonthWeekday(day)}${isToday ? ', bugün' : ''}${hasWork ? ', işi var' : ''}`;
