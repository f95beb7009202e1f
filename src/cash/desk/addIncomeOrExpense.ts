import { CashEntryDialog } from '#/cash/desk/CashEntryDialog';
import { cashEntrySavedMessage, typedCashMovement } from '#/cash/desk/cashEntryForm';
import { trackPendingWrite } from '#/data/pendingWrites';
import { newId } from '#/data/query';
import type { DataRepository } from '#/data/repository';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { openDialog } from '#/kit/pages/pageStack';

/** "Gelir / gider" */
export async function addIncomeOrExpense(repository: DataRepository, monthShown: Date): Promise<void> {
  const entry = await openDialog(CashEntryDialog, { monthShown });
  if (!entry) return;
  const now = new Date();
  const set = typedCashMovement(entry, now);
  trackPendingWrite([{ path: repository.path('kasa', newId()), set }], 'Kasa hareketi');
  showSnackMessage(cashEntrySavedMessage(entry, now));
}
