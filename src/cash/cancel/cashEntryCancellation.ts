import { startOfPreviousMonth } from '#/kit/text/calendar';
import { formatDayMonth, monthKey } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { isNotBlank } from '#/kit/text/phrases';
import type { CashMovementRecord } from '#/model/cashMovement';
import type { RecurringExpenseRecord } from '#/model/recurringExpense';

/** "Kira, 15.000 ₺, 5 Mart" */
export const cashEntrySummary = ({ kategori, tutar, tarih }: CashMovementRecord) =>
  [kategori, formatLira(tutar), formatDayMonth(tarih)].filter(isNotBlank).join(', ');

/**
 * The definition whose month is open again once its payment is cancelled, with the month to go back to. Only the
 * month settled last can be: behind an earlier one others are settled already.
 */
export function reopenedExpense(
  entry: CashMovementRecord,
  definitions: readonly RecurringExpenseRecord[],
): { definition: RecurringExpenseRecord; sonAy: string } | undefined {
  if (entry.kaynak !== 'tekrar') return undefined;
  const definition = definitions.find(({ id }) => id === entry.kaynakId);
  if (definition?.sonAy !== monthKey(entry.tarih)) return undefined;
  return { definition, sonAy: monthKey(startOfPreviousMonth(entry.tarih)) };
}
