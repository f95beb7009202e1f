import { roundAwayFromZero, sumOf } from '#/kit/text/numbers';
import { isSameMaterialLine, leastQuantity, type MaterialLine } from '#/model/materialLine';
import type { MaterialRequestRecord } from '#/model/materialRequest';
import { invoiceLineTotal, type PurchaseInvoiceRecord } from '#/model/purchaseInvoice';
import type { Fields } from '#/model/writes';
import { exactQuantity } from '#cloud/functions/stock/averageCost';

type Product = Pick<MaterialLine, 'ad' | 'birim' | 'stokId'>;

interface Billed {
  quantity: number;
  /** Of one piece: the total over the quantity, so that 3 pieces for 38 lira add up. Free pieces lower it. */
  price: number;
}

/** What an invoice bills of a product, on however many lines it stands. */
export function billedOf(
  { kalemler }: Pick<PurchaseInvoiceRecord, 'kalemler'>,
  product: Product,
  withVat = false,
): Billed {
  const lines = kalemler.filter((line) => line.miktar > 0 && isSameMaterialLine(line, product));
  const quantity = exactQuantity(sumOf(lines, (line) => line.miktar));
  const paid = sumOf(lines, (line) => invoiceLineTotal(line) * (withVat ? 1 + line.kdvOrani / 100 : 1));
  return { quantity, price: quantity > 0 ? paid / quantity : 0 };
}

/** What was billed of a product and has to come, and what came. */
interface Arrival extends Product {
  expected: number;
  arrived: number;
}

/** What never came, and what it is worth: nobody should pay for it. */
export function shortfallFields(invoice: PurchaseInvoiceRecord, arrivals: readonly Arrival[]): Fields {
  const eksikler = arrivals.flatMap(({ expected, arrived, ...product }) => {
    const eksik = exactQuantity(expected - arrived);
    if (eksik <= leastQuantity) return [];
    const { ad, birim } = product;
    const tutar = roundAwayFromZero(eksik * billedOf(invoice, product).price);
    return [{ ad, birim, beklenen: expected, alinan: arrived, eksik, tutar }];
  });
  return { eksikler, eksikTutar: sumOf(eksikler, (line) => line.tutar) };
}

/** What the invoice learns when the depot has counted its goods. */
export function receivedInvoiceFields(
  invoice: PurchaseInvoiceRecord,
  { kalemler, alinan, teslimEdenAd, teslimTarih }: MaterialRequestRecord,
  note: string,
  now: Date,
): Fields {
  const arrivals = onceEach(kalemler).map((product): Arrival => {
    const countIn = (lines: readonly MaterialLine[]) =>
      exactQuantity(
        sumOf(
          lines.filter((line) => isSameMaterialLine(line, product)),
          (line) => line.miktar,
        ),
      );
    const { ad, birim, stokId } = product;
    return { ad, birim, stokId, expected: countIn(kalemler), arrived: countIn(alinan ?? kalemler) };
  });
  return {
    durum: 'alindi',
    alanAd: teslimEdenAd,
    alinmaTarihi: teslimTarih ?? now,
    ...shortfallFields(invoice, arrivals),
    ...(note && { kabulNotu: note }),
  };
}

/** A product may stand on several lines. */
export const onceEach = <Line extends Product>(lines: readonly Line[]): Line[] =>
  lines.filter((line, index) => lines.findIndex((one) => isSameMaterialLine(one, line)) === index);
