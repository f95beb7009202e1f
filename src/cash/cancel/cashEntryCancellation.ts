import { startOfPreviousMonth } from '#/kit/text/calendar';
import { formatDayNearNow, monthKey } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { isNotBlank } from '#/kit/text/phrases';
import type { CashMovementRecord } from '#/model/cashMovement';
import type { RecurringExpenseRecord } from '#/model/recurringExpense';

/** "Kira, 15.000 ₺, 5 Mart" */
export const cashEntrySummary = ({ kategori, tutar, tarih }: CashMovementRecord, now: Date) =>
  [kategori, formatLira(tutar), formatDayNearNow(tarih, now)].filter(isNotBlank).join(', ');

/** "Sayım: hesapta 12.000 ₺, sayılan 11.500 ₺, 5 Mart" */
export const countDifferenceDay = ({ aciklama, tarih }: CashMovementRecord, now: Date) =>
  `${aciklama}, ${formatDayNearNow(tarih, now)}`;

export const cashCancelQuestion = (entry: CashMovementRecord, now: Date) =>
  entry.kaynak === 'sayim'
    ? {
        title: 'Sayım farkı iptal edilsin mi?',
        text: `${countDifferenceDay(entry, now)}. Sebebi bulunduysa iptal et: gidere ve kâra girmez. "Kasada şu an" değişmez; tutmuyorsa yeniden say.`,
      }
    : { title: 'Kayıt iptal edilsin mi?', text: cashEntrySummary(entry, now) };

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
