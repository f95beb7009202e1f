import { roundAwayFromZero, sumOf } from '#/kit/text/numbers';
import { isSameMaterialLine, leastQuantity } from '#/model/materialLine';
import type { MaterialRequestRecord } from '#/model/materialRequest';
import { invoiceLineTotal, type PurchaseInvoiceRecord } from '#/model/purchaseInvoice';
import type { Fields } from '#/model/writes';
import { exactQuantity } from '#cloud/functions/stock/averageCost';

/** What one piece cost: the printed total over the quantity, so that 3 pieces for 38 lira add up. */
export function invoicedPrice(
  { kalemler }: PurchaseInvoiceRecord,
  cardId: string | null,
  withVat: boolean,
): number {
  const lines = kalemler.filter((line) => line.stokId === cardId && line.miktar > 0);
  const quantity = sumOf(lines, (line) => line.miktar);
  const paid = sumOf(lines, (line) => invoiceLineTotal(line) * (withVat ? 1 + line.kdvOrani / 100 : 1));
  return quantity > 0 ? paid / quantity : 0;
}

/** What the invoice learns when the depot has counted its goods. */
export function receivedInvoiceFields(
  invoice: PurchaseInvoiceRecord,
  request: MaterialRequestRecord,
  note: string,
  now: Date,
): Fields {
  const left = (request.alinan ?? request.kalemler).map((line) => ({ ...line }));
  const eksikler = request.kalemler.flatMap((line) => {
    const counted = left.find((one) => isSameMaterialLine(one, line));
    const alinan = Math.min(counted?.miktar ?? 0, line.miktar);
    if (counted) counted.miktar -= alinan;
    const eksik = exactQuantity(line.miktar - alinan);
    if (eksik <= leastQuantity) return [];
    const billed = invoice.kalemler.find(
      (one) => one.ad === line.ad || (line.stokId && one.stokId === line.stokId),
    );
    const price = billed && billed.miktar > 0 ? invoiceLineTotal(billed) / billed.miktar : 0;
    const { ad, birim } = line;
    return [{ ad, birim, beklenen: line.miktar, alinan, eksik, tutar: roundAwayFromZero(eksik * price) }];
  });
  return {
    durum: 'alindi',
    alanAd: request.teslimEdenAd,
    alinmaTarihi: request.teslimTarih ?? now,
    eksikler,
    eksikTutar: sumOf(eksikler, (line) => line.tutar),
    ...(note && { kabulNotu: note }),
  };
}
