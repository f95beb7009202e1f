/*
 * Holds a purchase invoice against the order it belongs to. `readOrder` fetches the order with its
 * prices, and `heldAgainstOrder` works on the two records without reading or writing anything
 * itself: it returns the fields to update on the invoice and the steps for the log. Differences of
 * price or product are told apart from those of quantity, because quantities can still change
 * until the order is complete. Once it is, the invoice also gets its receipt and what is missing.
 */
import { formatLira } from '#/kit/text/money';
import { formatQuantityWithUnit, roundAwayFromZero } from '#/kit/text/numbers';
import { isSameMaterialLine, leastQuantity, onceEach } from '#/model/materialLine';
import { joinPurchasePrices, type PurchaseRecord, purchase, purchasePrices } from '#/model/purchase';
import { billedOf, type PurchaseInvoiceRecord, type StockLineRecord } from '#/model/purchaseInvoice';
import type { Fields } from '#/model/writes';
import type { Step } from '#cloud/functions/log/step';
import { shortfallFields } from '#cloud/functions/material/goodsReceived';
import type { Reader } from '#cloud/functions/reader';

/** With its prices, which lie apart. */
export async function readOrder(id: string, root: string, read: Reader): Promise<PurchaseRecord | undefined> {
  // Without an order the result is undefined, even if prices are found. An order without a price
  // record is still joined, with an empty map.
  const order = await read.record(purchase, `${root}/satinAlmalar/${id}`);
  const prices = await read.record(purchasePrices, `${root}/satinAlmaFiyatlari/${id}`);
  return order && joinPurchasePrices([order], new Map(prices ? [[id, prices]] : []))[0];
}

/**
 * Order lines without a stock id are passed over, so an invoice line never matches one of them.
 */
export const orderedLine = ({ kalemler }: PurchaseRecord, line: StockLineRecord) =>
  kalemler.find((one) => one.stokId !== '' && isSameMaterialLine(one, line));

/** `toTeam` tells no purchase price: it goes into the log. */
interface Difference {
  product: string;
  sentence: string;
  toTeam: string;
  /** May still change as long as goods are awaited. */
  isOfQuantity?: boolean;
}

function orderDifferences(invoice: PurchaseInvoiceRecord, order: PurchaseRecord): Difference[] {
  // Before the first delivery `gelen` says nothing yet, and every line would look short. An order
  // that is closed without any delivery does count: then nothing came.
  const hasArrived = order.kabuller.length > 0 || order.durum === 'tamam';
  // A product billed on several lines is compared once, with all invoice lines given to
  // `billedOf`.
  return onceEach(invoice.kalemler).flatMap((line): Difference[] => {
    const ordered = orderedLine(order, line);
    if (!ordered) {
      return [
        { product: line.ad, sentence: `${line.ad} siparişte yok`, toTeam: 'faturada var, siparişte yok' },
      ];
    }
    const { ad: product, birim, birimFiyat, gelen } = ordered;
    const billed = billedOf(invoice.kalemler, line);
    // Order prices are whole, so the billed one is rounded before the two are compared: 130.5
    // counts as 131 and differs from an ordered 130, but not from 131.
    const price = roundAwayFromZero(billed.price);
    const differences: Difference[] = [];
    if (price !== birimFiyat) {
      const sentence = `${product}: siparişte ${formatLira(birimFiyat)}, faturada ${formatLira(price)}`;
      differences.push({ product, sentence, toTeam: 'faturadaki fiyat siparişten farklı' });
    }
    // Quantities may be fractions, so a gap counts only when it is larger than `leastQuantity`.
    if (hasArrived && Math.abs(gelen - billed.quantity) > leastQuantity) {
      const quantity = (count: number) => formatQuantityWithUnit(birim, count);
      const toTeam = `gelen ${quantity(gelen)}, faturada ${quantity(billed.quantity)}`;
      differences.push({ product, sentence: `${product}: ${toTeam}`, toTeam, isOfQuantity: true });
    }
    return differences;
  });
}

/** What came of it, once nothing more is awaited. What wasn't ordered never comes with the order. */
function receivedFields(invoice: PurchaseInvoiceRecord, order: PurchaseRecord, now: Date): Fields {
  // An order closed without any delivery has no last one; the receipt then gets an empty name and
  // the present time.
  const last = order.kabuller.at(-1);
  const arrivals = onceEach(invoice.kalemler).flatMap((line) => {
    const ordered = orderedLine(order, line);
    if (!ordered) return [];
    const { ad, birim, stokId, gelen: arrived } = ordered;
    const expected = billedOf(invoice.kalemler, line).quantity;
    // What came beyond the bill is cut off: 6 arrived and 5 billed gives 5, so a surplus never
    // becomes a negative shortfall. With 3 arrived, 2 are missing.
    return [{ ad, birim, stokId, expected, arrived: Math.min(arrived, expected) }];
  });
  return {
    durum: 'alindi',
    alanAd: last?.alanAd ?? '',
    alinmaTarihi: last?.tarih ?? now,
    ...shortfallFields(invoice, arrivals),
  };
}

/** What an invoice learns from its order as it stands, and what of that the owner may want to look into. */
export function heldAgainstOrder(invoice: PurchaseInvoiceRecord, order: PurchaseRecord, now: Date) {
  const isComplete = order.durum === 'tamam';
  const differences = orderDifferences(invoice, order);
  // The list is written even when empty, so differences that no longer hold disappear. While goods
  // are awaited, `isComplete` is false and its spread adds no fields.
  const update: Fields = {
    siparisFarklari: differences.map((one) => one.sentence),
    ...(isComplete && receivedFields(invoice, order, now)),
  };
  const stepOf = ({ product, toTeam }: Difference): Step => ({
    olay: 'satinalma.fark',
    tur: 'toptanci',
    yazi: `${order.siparisNo}: ${product} ${toTeam}`,
  });
  // Quantity differences are already among the invoice's sentences after a part delivery, but get
  // into the log only when the order is complete.
  return {
    update,
    /** Known when the invoice comes. */
    billedOtherwise: differences.filter((one) => !one.isOfQuantity).map(stepOf),
    /** Known when nothing more comes. */
    arrivedOtherwise: isComplete ? differences.filter((one) => one.isOfQuantity).map(stepOf) : [],
  };
}
