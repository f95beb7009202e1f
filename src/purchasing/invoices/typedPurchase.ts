import type { SupplierMovement } from '#/model/supplierMovement';
import { type InvoiceDraft, owedForInvoice } from '#/purchasing/invoices/invoiceDraft';

/**
 * What somebody wrote with "Alış" when he fetched the goods, before their invoice came: with both, the debt would stand
 * there twice. Rounding explains one lira a line.
 */
export const typedPurchase = (movements: readonly SupplierMovement[], invoice: InvoiceDraft) =>
  movements.find(
    ({ tur, tutar, faturaId, iptal }) =>
      tur === 'alis' &&
      tutar > 0 &&
      !faturaId &&
      !iptal &&
      Math.abs(tutar - owedForInvoice(invoice)) <= invoice.lines.length,
  );
