import type { DataRepository, Writing } from '#/data/repository';
import { monthKey } from '#/kit/text/dates';
import { type CashMovementRecord, cashMovementToMap } from '#/model/cashMovement';
import type { RecurringExpenseRecord } from '#/model/recurringExpense';
import type { Write } from '#/model/writes';

/** Closes a month without money. */
export const skipMonthWrite = (
  repository: DataRepository,
  { id }: RecurringExpenseRecord,
  due: Date,
): Write => ({ path: repository.path('kasaTanimlari', id), update: { sonAy: monthKey(due) } });

/**
 * Pays a month. The money leaves the desk now; what is paid late or ahead stands on the day on which it was due, so
 * that each month carries its own costs.
 */
export function payMonthWrites(
  expense: RecurringExpenseRecord,
  due: Date,
  amount: number,
  { repository, newId, now }: Writing,
): Write[] {
  const isThisMonth = monthKey(due) === monthKey(now);
  const paid = cashMovementToMap({
    gider: true,
    tutar: amount,
    kategori: expense.kategori,
    aciklama: expense.ad,
    tarih: isThisMonth ? now : due,
    odendi: isThisMonth ? null : now,
    kaynak: 'tekrar',
    kaynakId: expense.id,
  });
  return [{ path: repository.path('kasa', newId()), set: paid }, skipMonthWrite(repository, expense, due)];
}

/** Whoever has typed the month's bill under "Gelir / gider" is asked all the same, and truly has paid it. */
export const typedPayment = (
  entries: readonly CashMovementRecord[],
  { kategori }: RecurringExpenseRecord,
  amount: number,
) =>
  entries.find(
    (one) => one.gider && !one.kaynak && !one.iptal && one.kategori === kategori && one.tutar === amount,
  );
