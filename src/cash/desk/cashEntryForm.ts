import {
  addDays,
  addMonths,
  atTime,
  daysBetween,
  isSameDay,
  startOfDay,
  startOfMonth,
} from '#/kit/text/calendar';
import { formatDateLong } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { cashMovementToMap, expenseCategories, incomeCategories, writtenLate } from '#/model/cashMovement';
import type { Fields } from '#/model/writes';

export interface CashEntryForm {
  gider: boolean;
  tutar: number;
  kategori: string;
  aciklama: string;
  day: Date;
}

export const categoriesOf = (gider: boolean): readonly string[] =>
  gider ? expenseCategories : incomeCategories;

/** Entries reach back a year. */
export const earliestEntryDay = (now: Date) => startOfDay(addMonths(now, -12));

/** Whoever looks at a past month most likely enters what is missing there: its last day is proposed. */
export function proposedEntryDay(monthShown: Date, now: Date): Date {
  const lastDay = addDays(startOfMonth(monthShown, 1), -1);
  return daysBetween(now, lastDay) > 0 && lastDay >= earliestEntryDay(now) ? lastDay : startOfDay(now);
}

/** Without a source: the ledger says that it was typed. */
export const typedCashMovement = ({ day, ...entered }: CashEntryForm, now: Date): Fields =>
  cashMovementToMap({
    ...entered,
    tarih: isSameDay(day, now) ? now : atTime(day, 12),
    odendi: writtenLate(day, now),
    kaynak: '',
    kaynakId: '',
  });

export function cashEntrySavedMessage({ gider, tutar, day }: CashEntryForm, now: Date): string {
  const date = isSameDay(day, now) ? '' : ` (${formatDateLong(day)})`;
  return `${gider ? 'Gider' : 'Gelir'} kaydedildi: ${formatLira(tutar)}${date}.`;
}
