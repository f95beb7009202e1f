import { compareDates, comparePlain } from '#/kit/text/order';
import { billedTogether, orderedLine } from '#/model/billedOrder';
import { isSameMaterialLine, onceEach } from '#/model/materialLine';
import {
  joinPurchasePrices,
  type PurchaseLine,
  type PurchaseRecord,
  purchase,
  purchasePrices,
} from '#/model/purchase';
import { billedOf, type PurchaseInvoiceRecord, purchaseInvoice } from '#/model/purchaseInvoice';
import type { Reader } from '#cloud/functions/reader';
import type { StockBook } from '#cloud/functions/stock/StockBook';

/** What came of an order counts for its invoices one after the other, as they were entered. */
export interface BilledOrder {
  /** With its prices. */
  order: PurchaseRecord;
  invoices: readonly PurchaseInvoiceRecord[];
}

export async function readBilledOrder(
  id: string,
  root: string,
  read: Reader,
  now: Date,
): Promise<BilledOrder | undefined> {
  const found = await read.record(purchase, `${root}/satinAlmalar/${id}`);
  if (!found) return undefined;
  const order = await withPrices(found, root, read);
  const invoices = await read.list(`${root}/alisFaturalari`, (all) => all.where('siparisId', '==', id));
  // From the moment at which an invoice is tied to its order it has a list of differences, if only an empty one.
  const tied = invoices
    .filter((one) => one.fields.siparisFarklari !== undefined || one.id === order.faturaId)
    .map((one) => purchaseInvoice.read(one.id, one.fields, now));
  return { order, invoices: asEntered(tied.filter((one) => one.siparisId === id && !one.iptal)) };
}

export async function withPrices(order: PurchaseRecord, root: string, read: Reader): Promise<PurchaseRecord> {
  const prices = await read.record(purchasePrices, `${root}/satinAlmaFiyatlari/${order.id}`);
  return joinPurchasePrices([order], new Map(prices ? [[order.id, prices]] : []))[0]!;
}

export const asEntered = (invoices: readonly PurchaseInvoiceRecord[]) =>
  [...invoices].sort((a, b) => compareDates(a.olusturma, b.olusturma) || comparePlain(a.id, b.id));

/** What came of an ordered product for this invoice, once the earlier ones have theirs. */
export function leftForInvoice(
  { invoices }: BilledOrder,
  { id }: PurchaseInvoiceRecord,
  ordered: PurchaseLine,
): number {
  const earlier = invoices.slice(
    0,
    invoices.findIndex((one) => one.id === id),
  );
  return Math.max(ordered.gelen - billedTogether(earlier, ordered), 0);
}

/** What so many pieces of an ordered product cost: as invoiced where an invoice corrects the price, else as ordered. */
export function costOfArrived(
  invoices: readonly PurchaseInvoiceRecord[],
  ordered: PurchaseLine,
  arrived: number,
): number {
  let left = arrived;
  let cost = 0;
  for (const { kalemler } of invoices) {
    const billed = billedOf(kalemler, ordered);
    const own = Math.min(billed.quantity, left);
    const isCorrected = kalemler.some((line) => line.maliyetDuzelt && isSameMaterialLine(line, ordered));
    cost += own * (isCorrected ? billed.price : ordered.birimFiyat);
    left -= own;
  }
  return cost + left * ordered.birimFiyat;
}

/**
 * The average cost follows an invoice that asks another price than the order, and forgets one that is void. Its goods
 * then count for the later ones, whose prices may be others.
 */
export async function correctCosts(
  stock: StockBook,
  billed: BilledOrder,
  invoice: PurchaseInvoiceRecord,
  { isVoid = false } = {},
): Promise<void> {
  const others = billed.invoices.filter(({ id }) => id !== invoice.id);
  for (const line of onceEach(invoice.kalemler.filter((one) => isVoid || one.maliyetDuzelt))) {
    const ordered = orderedLine(billed.order, line);
    if (!ordered) continue;
    const own = Math.min(leftForInvoice(billed, invoice, ordered), billedOf(invoice.kalemler, line).quantity);
    if (own <= 0) continue;
    const more =
      costOfArrived(billed.invoices, ordered, ordered.gelen) - costOfArrived(others, ordered, ordered.gelen);
    await stock.correctCost(ordered.stokId, (isVoid ? -more : more) / own, own, {
      kind: 'maliyet',
      source: invoice.faturaNo,
      by: isVoid ? (invoice.iptal?.eden ?? '') : invoice.giren,
    });
  }
}
