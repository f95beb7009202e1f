/*
 * Adds or edits a wholesaler through the same dialog, then queues the write and confirms it with a
 * message. The message doesn't wait for the write to finish.
 */
import { trackPendingWrite } from '#/data/pendingWrites';
import { newId } from '#/data/query';
import type { DataRepository } from '#/data/repository';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { openDialog } from '#/kit/pages/pageStack';
import { type SupplierRecord, supplier, supplierChanges } from '#/model/supplier';
import { WholesalerDialog } from '#/purchasing/wholesalers/WholesalerDialog';

export async function addWholesaler(
  repository: DataRepository,
  known: readonly SupplierRecord[],
): Promise<void> {
  const form = await openDialog(WholesalerDialog, { known });
  if (!form) return;
  // The dialog doesn't ask for vkn, so a new record starts with it blank.
  const set = supplier.whole({ ...form, vkn: '' });
  trackPendingWrite([{ path: repository.path('tedarikciler', newId()), set }], 'Toptancı');
  showSnackMessage(`${form.ad.trim()} eklendi.`);
}

export async function editWholesaler(repository: DataRepository, current: SupplierRecord): Promise<void> {
  const form = await openDialog(WholesalerDialog, { supplier: current });
  if (!form) return;
  // Only what differs from the current record is written. Saving an unchanged form therefore ends
  // without a write or a message.
  const update = supplierChanges(current, { ...current, ...form });
  if (Object.keys(update).length === 0) return;
  trackPendingWrite([{ path: repository.path('tedarikciler', current.id), update }], 'Toptancı');
  showSnackMessage(`${form.ad.trim()} kaydedildi.`);
}
