/*
 * Takes a movement from the dialog to the queued writes. A payment has two extra steps: warnings
 * about the wholesaler's invoices are gathered before the dialog, and afterwards the user is asked
 * about another payment made in the meantime. Leaving the dialog or declining that question ends
 * it with nothing written.
 */
import { isAnotherPayment } from '#/cash/isAnotherPayment';
import { trackPendingWrite } from '#/data/pendingWrites';
import { loadPurchaseInvoices, supplierTransactionsSince } from '#/data/purchaseQueries';
import type { DataRepository } from '#/data/repository';
import { openDialog } from '#/kit/pages/pageStack';
import type { SupplierRecord } from '#/model/supplier';
import type { SupplierMovement } from '#/model/supplierMovement';
import { invoiceWarnings, needsAttention } from '#/purchasing/wholesalers/invoiceWarning';
import { SupplierMovementDialog } from '#/purchasing/wholesalers/SupplierMovementDialog';
import { supplierMovementWrites } from '#/purchasing/wholesalers/supplierMovementWrites';

/** Goods bought, money paid, or a customer's card charged at the wholesaler's: written by hand. */
export async function addSupplierMovement(
  repository: DataRepository,
  supplier: SupplierRecord,
  tur: SupplierMovement['tur'],
): Promise<void> {
  // Only a payment waits for the invoices; for other kinds the dialog opens at once.
  const warnings = tur === 'odeme' ? await paymentWarnings(repository, supplier.id) : [];
  // Taken before the dialog opens, so that the search below covers payments entered while it was
  // open. Cancelled ones don't count.
  const opened = new Date();
  const form = await openDialog(SupplierMovementDialog, { tur, warnings });
  if (!form) return;
  if (tur === 'odeme') {
    const since = await supplierTransactionsSince(repository, supplier.id, opened);
    if (!(await isAnotherPayment(since.find((one) => one.tur === 'odeme' && !one.iptal)))) return;
  }
  // Taken after the last question. As tarih and now are the same moment, the cash expense gets no
  // separate odendi.
  const now = new Date();
  const writes = supplierMovementWrites(repository, supplier, { ...form, tur, tarih: now, now });
  trackPendingWrite(writes, 'Toptancı hareketi');
}

/** Invoices that can't be read hold no payment up. */
async function paymentWarnings(repository: DataRepository, supplierId: string): Promise<string[]> {
  try {
    const invoices = await loadPurchaseInvoices(repository);
    return invoiceWarnings(invoices.filter((one) => one.tedarikciId === supplierId && needsAttention(one)));
  } catch (error) {
    console.error('Alış faturaları okunamadı: ', error);
    return [];
  }
}
