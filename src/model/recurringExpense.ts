import { clockOf, daysBetween, daysInMonth, momentAt, startOfMonth } from '#/kit/text/calendar';
import { formatMonthName, monthKey, relativeDayText } from '#/kit/text/dates';
import { sumOf } from '#/kit/text/numbers';
import { compareDates } from '#/kit/text/order';
import {
  dateOrNow,
  Field,
  type RecordOf,
  record,
  textOr,
  truthUnlessDenied,
  typedText,
  whole,
  wholeOr,
  within,
} from '#/model/record';
import type { Fields } from '#/model/writes';

/** What is paid every month: rent, a bill, an insurance. */
export const recurringExpense = record({
  ad: typedText,
  tutar: whole,
  kategori: textOr('Diğer'),
  /** The day of the month; a shorter month ends earlier. */
  gun: within(1, 31, wholeOr(1)),
  aktif: truthUnlessDenied,
  /** The last month that was paid or skipped: "2026-03". */
  sonAy: new Field<string | null>((stored) => (/^\d{4}-\d{2}$/.test(String(stored)) ? String(stored) : null)),
  olusturma: dateOrNow,
});
export type RecurringExpenseRecord = RecordOf<typeof recurringExpense>;

export const recurringExpenseToMap = (one: Omit<RecurringExpenseRecord, 'id'>): Fields => ({
  tur: 'tekrar',
  ...recurringExpense.whole(one),
});

/** At noon, in the month of a date. */
export function dueDateInMonth({ gun }: Pick<RecurringExpenseRecord, 'gun'>, month: Date): Date {
  const { year, month: number } = clockOf(month);
  return momentAt(year, number, Math.min(gun, daysInMonth(month)), 12);
}

function firstOpenMonth(one: RecurringExpenseRecord): Date {
  if (one.sonAy) {
    const [year, month] = one.sonAy.split('-').map(Number);
    return momentAt(year!, month! + 1);
  }
  const dueAtOnce = daysBetween(dueDateInMonth(one, one.olusturma), one.olusturma) >= 0;
  return startOfMonth(one.olusturma, dueAtOnce ? 0 : 1);
}

/** The months that wait for an answer, oldest first; two years are enough to ask about. */
export function dueDatesOfRecurringExpense(one: RecurringExpenseRecord, now: Date): Date[] {
  if (!one.aktif) return [];
  const first = firstOpenMonth(one);
  const dates: Date[] = [];
  for (let month = 0; month < 24; month++) {
    const due = dueDateInMonth(one, startOfMonth(first, month));
    if (daysBetween(due, now) > 0) break;
    dates.push(due);
  }
  return dates;
}

/** When it is asked for next; a month paid ahead isn't asked for again. */
export function nextDueDateOfRecurringExpense(one: RecurringExpenseRecord, now: Date): Date {
  const [oldest] = dueDatesOfRecurringExpense(one, now);
  if (oldest) return oldest;
  const open = firstOpenMonth(one);
  const month = open > now ? open : startOfMonth(now);
  const due = dueDateInMonth(one, month);
  return daysBetween(due, now) >= 0 ? due : dueDateInMonth(one, startOfMonth(month, 1));
}

export interface DueExpense {
  expense: RecurringExpenseRecord;
  first: Date;
  /** How many months wait. */
  months: number;
}

export const dueRecurringExpenses = (expenses: readonly RecurringExpenseRecord[], now: Date): DueExpense[] =>
  expenses
    .flatMap((expense) => {
      const [first, ...others] = dueDatesOfRecurringExpense(expense, now);
      return first ? [{ expense, first, months: others.length + 1 }] : [];
    })
    .sort((a, b) => compareDates(a.first, b.first));

/** With each month that waits. */
export const totalToPay = (due: readonly DueExpense[]) =>
  sumOf(due, ({ expense, months }) => expense.tutar * months);

export function recurringExpenseStatusLine(one: RecurringExpenseRecord, now: Date) {
  const due = dueDatesOfRecurringExpense(one, now);
  const [first] = due;
  if (first) {
    const asked = due.length > 1 ? ` · ${due.length} ay soruluyor` : '';
    const text = `${formatMonthName(first)} ödenmedi · ödeme günü ${relativeDayText(first, now)}${asked}`;
    return { isDue: true, date: first, text };
  }
  const next = nextDueDateOfRecurringExpense(one, now);
  const settled = one.sonAy === monthKey(now) ? `${formatMonthName(now)} kapandı · ` : '';
  return {
    isDue: false,
    date: next,
    text: `${settled}${formatMonthName(next)} ödemesi ${relativeDayText(next, now)}`,
  };
}
