import { addDays, startOfMonth, startOfPreviousMonth, startOfWeek } from '#/kit/text/calendar';
import { formatDayMonth, formatMonthYear } from '#/kit/text/dates';

/** The month or week that a list or report shows. */
export interface MonthPeriod {
  start: Date;
  /** The first midnight after the period. */
  end: Date;
  label: string;
  weekly: boolean;
}

export function monthPeriodOf(date: Date): MonthPeriod {
  const start = startOfMonth(date);
  return { start, end: startOfMonth(date, 1), label: formatMonthYear(start), weekly: false };
}

/** Monday to Sunday: "3 Mart – 9 Mart". */
export function weekContaining(date: Date): MonthPeriod {
  const start = startOfWeek(date);
  const label = `${formatDayMonth(start)} – ${formatDayMonth(addDays(start, 6))}`;
  return { start, end: addDays(start, 7), label, weekly: true };
}

/**
 * Where reports begin when nobody has chosen a month: with the previous one, whose figures are complete, or with
 * this one in a business's first month.
 */
export function defaultReportPeriodStart(created: Date | null, now: Date): Date {
  const month = startOfMonth(now);
  return created && created >= month ? month : startOfPreviousMonth(now);
}

const periodOfKind = ({ weekly }: MonthPeriod, date: Date) =>
  weekly ? weekContaining(date) : monthPeriodOf(date);

export const previousPeriod = (shown: MonthPeriod) => periodOfKind(shown, addDays(shown.start, -1));

/** Undefined for the current period: what comes after it has no figures yet. */
export const nextPeriod = (shown: MonthPeriod, now: Date) =>
  shown.start < periodOfKind(shown, now).start ? periodOfKind(shown, shown.end) : undefined;
