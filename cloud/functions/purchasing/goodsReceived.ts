import { roundAwayFromZero, sumOf } from '#/kit/text/numbers';
import { isService } from '#/model/invoiceAcceptance';
import { leastQuantity, type MaterialLine, onceEach, quantityOf } from '#/model/materialLine';
import type { MaterialRequestRecord } from '#/model/materialRequest';
import { billedOf, type PurchaseInvoiceRecord } from '#/model/purchaseInvoice';
import type { Fields } from '#/model/writes';
import { exactQuantity } from '#cloud/functions/stock/averageCost';

/** What was billed of a product and has to come, and what came. */
export interface Arrival extends Pick<MaterialLine, 'ad' | 'birim' | 'stokId'> {
  expected: number;
  arrived: number;
}

/** What never came, and what it is worth with its VAT: so much of the invoice isn't to be paid. */
export function shortfallFields(
  invoice: Pick<PurchaseInvoiceRecord, 'kalemler'>,
  arrivals: readonly Arrival[],
): Pick<PurchaseInvoiceRecord, 'eksikler' | 'eksikTutar'> {
  const eksikler = arrivals.flatMap(({ expected, arrived, ...product }) => {
    const eksik = exactQuantity(expected - arrived);
    if (eksik <= leastQuantity) return [];
    const { ad, birim } = product;
    const tutar = roundAwayFromZero(eksik * billedOf(invoice.kalemler, product, { withVat: true }).price);
    return [{ ad, birim, beklenen: expected, alinan: arrived, eksik, tutar }];
  });
  return { eksikler, eksikTutar: sumOf(eksikler, (line) => line.tutar) };
}

/** What the depot has counted of the goods that it was asked to take in. Older phones ask it to count carriage. */
export const countedGoods = ({
  kalemler,
  alinan,
}: Pick<MaterialRequestRecord, 'kalemler' | 'alinan'>): Arrival[] =>
  onceEach(kalemler.filter((line) => !isService(line))).map((product) => {
    const countIn = (lines: readonly MaterialLine[]) => exactQuantity(quantityOf(product, lines));
    const { ad, birim, stokId } = product;
    return { ad, birim, stokId, expected: countIn(kalemler), arrived: countIn(alinan ?? kalemler) };
  });

/** What an invoice without an order learns when the depot has counted its goods. */
export const receivedInvoiceFields = (
  invoice: PurchaseInvoiceRecord,
  request: MaterialRequestRecord,
  now: Date,
): Fields => ({
  durum: 'alindi',
  alanAd: request.teslimEdenAd,
  alinmaTarihi: request.teslimTarih ?? now,
  ...shortfallFields(invoice, countedGoods(request)),
});
