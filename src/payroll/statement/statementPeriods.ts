/*
 * Builds the periods that a statement can cover, each running from `start` up to but not including
 * `end`, so neighbouring months share a boundary without sharing a day.
 */
import { addDays, clockOf, momentAt, startOfMonth } from '#/kit/text/calendar';
import { formatDateDdMmYyyy, formatMonthYear } from '#/kit/text/dates';

export interface StatementPeriod {
  start: Date;
  /** Left out. */
  end: Date;
  /** As the paper names it. */
  label: string;
}
export interface PeriodChoice extends StatementPeriod {
  /** As it is offered. */
  choice: string;
}

/** `month` is the one that the account shows. */
export function statementPeriodChoices(month: Date, now: Date): PeriodChoice[] {
  const monthOf = (start: Date, choice = formatMonthYear(start)) => ({
    choice,
    start,
    end: startOfMonth(start, 1),
    label: formatMonthYear(start),
  });
  const thisMonth = startOfMonth(now);
  const lastMonth = startOfMonth(now, -1);
  const { year } = clockOf(now);
  // Dates are compared by their time, since two `Date` objects are never equal by `===`. `month`
  // must be the start of a month to match; if it is neither this month nor the last, it gets a
  // choice of its own.
  const isOther = ![thisMonth, lastMonth].some((one) => one.getTime() === month.getTime());
  return [
    monthOf(thisMonth, 'Bu ay'),
    monthOf(lastMonth, 'Geçen ay'),
    ...(isOther ? [monthOf(month)] : []),
    { choice: 'Bu yıl', start: momentAt(year, 1), end: momentAt(year + 1, 1), label: `${year} yılı` },
  ];
}

/** Both days count. */
export const periodOfDays = (first: Date, last: Date): StatementPeriod => ({
  start: first,
  end: addDays(last, 1),
  label: `${formatDateDdMmYyyy(first)} – ${formatDateDdMmYyyy(last)}`,
});
