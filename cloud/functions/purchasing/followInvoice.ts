import { searchKey } from '#/kit/text/turkish';
import { awaitsInvoice, orderedLine } from '#/model/billedOrder';
import { invoiceAcceptance } from '#/model/invoiceAcceptance';
import { materialRequestToMap } from '#/model/materialRequest';
import type { PurchaseRecord } from '#/model/purchase';
import { type PurchaseInvoiceRecord, purchaseInvoice, type StockLineRecord } from '#/model/purchaseInvoice';
import { stockCard } from '#/model/stockCard';
import type { Write } from '#/model/writes';
import { asEntered, correctCosts, readBilledOrder } from '#cloud/functions/purchasing/billedOrder';
import { requestOfUnordered, settleInvoices } from '#cloud/functions/purchasing/settledInvoices';
import { readBusiness } from '#cloud/functions/readBusiness';
import type { Reader } from '#cloud/functions/reader';
import { StockBook } from '#cloud/functions/stock/StockBook';
import { trigger } from '#cloud/functions/trigger';

/** An invoice that belongs to an order is tied to it and held against it, once. */
export const followInvoice = trigger({
  name: 'faturaIzle',
  documents: 'users/{business}/alisFaturalari/{id}',
  repeats: 'anew',
  async run(event, read, { now }) {
    const { path, business: uid, documentId } = event;
    const root = `users/${uid}`;
    const invoice = await read.record(purchaseInvoice, path);
    if (!invoice?.siparisId || invoice.iptal) return undefined;
    const known = await readBilledOrder(invoice.siparisId, root, read, now);
    const business = await readBusiness(uid, read);
    if (!known || !business || known.invoices.some(({ id }) => id === documentId)) return undefined;

    const { order } = known;
    if (order.durum === 'iptal' || !awaitsInvoice(order, known.invoices)) {
      // Cancelled or billed meanwhile: its goods won't come with the order, so the depot has to know of them.
      if (invoice.durum === 'alindi') return undefined;
      const talepId = `fatura_${documentId}`;
      const request = materialRequestToMap(invoiceAcceptance(invoice, now));
      return {
        writes: [
          { path: `${root}/malzemeTalepleri/${talepId}`, set: request },
          { path, update: { talepId } },
        ],
      };
    }

    const billed = { order, invoices: asEntered([...known.invoices, invoice]) };
    const stock = new StockBook(business, read, now);
    await correctCosts(stock, billed, invoice);
    const writes: Write[] = stock.outcome().writes;
    const kalemler = await unorderedGoods(invoice, order, root, read);
    const unordered = kalemler.length > 0 ? invoiceAcceptance({ ...invoice, kalemler }, now) : undefined;
    if (unordered) {
      const request = `${root}/malzemeTalepleri/${requestOfUnordered(documentId)}`;
      writes.push({ path: request, set: materialRequestToMap(unordered) });
    }
    if (!order.faturaId) {
      const update = { faturaNo: invoice.faturaNo, faturaId: documentId };
      writes.push({ path: `${root}/satinAlmalar/${order.id}`, update });
    }
    const newcomer = { id: documentId, unordered };
    return { writes: [...writes, ...(await settleInvoices(billed, event, read, now, newcomer))] };
  },
});

/** Added by telephone, say: the order's receipt has no line for them. */
async function unorderedGoods(
  { kalemler }: PurchaseInvoiceRecord,
  order: PurchaseRecord,
  root: string,
  read: Reader,
): Promise<StockLineRecord[]> {
  const goods: StockLineRecord[] = [];
  for (const line of kalemler) {
    if (line.miktar < 0 || orderedLine(order, line) || isCarriage(line)) continue;
    const card = line.stokId ? await read.record(stockCard, `${root}/stok/${line.stokId}`) : undefined;
    if (card?.kartTuru !== 'hizmet') goods.push(line);
  }
  return goods;
}

const isCarriage = ({ ad }: StockLineRecord) =>
  searchKey(ad)
    .split(' ')
    .some((word) => ['nakliye', 'kargo', 'navlun'].includes(word));
