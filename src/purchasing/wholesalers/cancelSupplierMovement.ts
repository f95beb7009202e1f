/*
 * Cancels a movement and, if it is a payment, the cash expense that belongs to it, in a single
 * call. The expense is known by the stored kasaId or, where that is blank, searched for among the
 * cash entries of the same moment.
 */
import { cancelCashEntry } from '#/cash/cancel/cancelCashEntry';
import { loadCashEntriesAt } from '#/data/cashQueries';
import { within } from '#/data/cloudFailure';
import type { DataRepository } from '#/data/repository';
import { type CashMovementRecord, wholesalerPaymentCategory } from '#/model/cashMovement';
import type { SupplierRecord } from '#/model/supplier';
import type { SupplierMovement } from '#/model/supplierMovement';

/** The movement stays, struck through. A payment's expense in the cash desk goes with it. */
export async function cancelSupplierMovement(
  repository: DataRepository,
  { ad }: SupplierRecord,
  movement: SupplierMovement,
  reason: string,
): Promise<void> {
  // Other kinds have no expense, so no search is made for them.
  const isPayment = movement.tur === 'odeme';
  await cancelCashEntry(repository, {
    payment: { path: repository.path('tedarikciHareketleri', movement.id) },
    cashId: isPayment ? movement.kasaId || (await findCashEntry(repository, movement, ad)) : '',
    reason,
    cashReason: `Toptancı ödemesi iptal edildi: ${reason}`,
    label: 'Toptancı hareketinin iptali',
  });
}

/** Former versions linked the two only by writing them at the same moment. "" when there is none. */
async function findCashEntry(repository: DataRepository, movement: SupplierMovement, supplierName: string) {
  // A failed search is logged and ends like one without a match, so it doesn't keep the movement
  // from being cancelled.
  try {
    const found = await within(8, loadCashEntriesAt(repository, movement.tarih));
    return found.find((entry) => matchesSupplierPaymentEntry(entry, movement, supplierName))?.id ?? '';
  } catch (error) {
    console.error('Toptancı ödemesinin kasa kaydı bulunamadı: ', error);
    return '';
  }
}

/**
 * All conditions must hold, as other entries may share the moment. The name is compared without
 * outer spaces, but against the supplier's present one: after a renaming, an entry under the old
 * name no longer matches.
 */
export const matchesSupplierPaymentEntry = (
  entry: CashMovementRecord,
  { tutar }: SupplierMovement,
  supplierName: string,
) =>
  entry.gider &&
  !entry.iptal &&
  entry.tutar === tutar &&
  entry.kategori === wholesalerPaymentCategory &&
  entry.aciklama.trim() === supplierName.trim();
