import { startOfDay } from '#/kit/text/calendar';
import { roundToThousandths } from '#/kit/text/numbers';
import { leastQuantity } from '#/model/materialLine';
import type { PurchaseInvoiceRecord, StockLineRecord } from '#/model/purchaseInvoice';
import { firstUpload } from '#/model/stockCard';
import type { StockMovementRecord } from '#/model/stockMovement';
import type { InvoiceDraft } from '#/purchasing/invoices/invoiceDraft';

/**
 * Of what people have put into the stock themselves: what may have come with this invoice. Once a product was billed,
 * all that was entered before came with that invoice, or was settled there. And a list that is uploaded tells what has
 * been lying there, if it isn't newer than the invoice.
 */
export const enteredByHand = (
  movements: readonly StockMovementRecord[],
  { lines, date }: Pick<InvoiceDraft, 'lines' | 'date'>,
  earlier: readonly PurchaseInvoiceRecord[],
): StockMovementRecord[] =>
  movements.filter(
    ({ stokId, miktar, tarih, aciklama }) =>
      miktar > 0 &&
      lines.some((line) => line.stokId === stokId && line.miktar > 0) &&
      !(aciklama === firstUpload && tarih < startOfDay(date)) &&
      !earlier.some(
        ({ iptal, olusturma, kalemler }) =>
          !iptal && olusturma && olusturma > tarih && kalemler.some((line) => line.stokId === stokId),
      ),
  );

/** The lines without what lies in the stock already. */
export function goodsStillToCome(
  lines: readonly StockLineRecord[],
  inStock: readonly StockMovementRecord[],
): StockLineRecord[] {
  const here = new Map<string | null, number>();
  for (const { stokId, miktar } of inStock) here.set(stokId, (here.get(stokId) ?? 0) + miktar);
  return lines.flatMap((line) => {
    const known = here.get(line.stokId) ?? 0;
    if (known <= 0 || line.miktar <= 0) return [line];
    here.set(line.stokId, known - line.miktar);
    const miktar = roundToThousandths(line.miktar - known);
    return miktar > leastQuantity ? [{ ...line, miktar }] : [];
  });
}
