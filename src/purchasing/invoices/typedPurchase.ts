import type { SupplierMovement } from '#/model/supplierMovement';
import { type InvoiceDraft, owedForInvoice } from '#/purchasing/invoices/invoiceDraft';
import { invoiceSums } from '#/purchasing/invoices/invoiceSums';

/**
 * What somebody wrote with "Alış" when he fetched the goods, before their invoice came: with both, the debt would stand
 * there twice. A delivery note often leaves out the VAT, and rounding explains one lira a line.
 */
export function typedPurchase(movements: readonly SupplierMovement[], invoice: InvoiceDraft) {
  const { lines } = invoice;
  const sums = [owedForInvoice(invoice), invoiceSums(lines).net];
  return movements.find(
    ({ tur, tutar, faturaId, iptal }) =>
      tur === 'alis' &&
      tutar > 0 &&
      !faturaId &&
      !iptal &&
      sums.some((sum) => Math.abs(tutar - sum) <= lines.length),
  );
}
