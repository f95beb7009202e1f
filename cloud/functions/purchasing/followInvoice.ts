import { awaitsInvoice, orderedLine } from '#/model/billedOrder';
import { invoiceAcceptance } from '#/model/invoiceAcceptance';
import { materialRequestToMap } from '#/model/materialRequest';
import { type PurchaseInvoiceRecord, purchaseInvoice } from '#/model/purchaseInvoice';
import { type StockCardRecord, stockCard } from '#/model/stockCard';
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
      const request = await acceptanceOf(invoice, root, read, now);
      if (!request) {
        const received = { ...invoice, siparisId: '', durum: 'alindi' };
        return { writes: [{ path, update: purchaseInvoice.edited(invoice, received) }] };
      }
      const talepId = `fatura_${documentId}`;
      return {
        writes: [
          { path: `${root}/malzemeTalepleri/${talepId}`, set: materialRequestToMap(request) },
          { path, update: { talepId } },
        ],
      };
    }

    const billed = { order, invoices: asEntered([...known.invoices, invoice]) };
    const stock = new StockBook(business, read, now);
    await correctCosts(stock, billed, invoice);
    const writes: Write[] = stock.outcome().writes;
    // Added by telephone, say: the order's receipt has no line for them.
    const kalemler = invoice.kalemler.filter((line) => !orderedLine(order, line));
    const unordered = await acceptanceOf({ ...invoice, kalemler }, root, read, now);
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

async function acceptanceOf(invoice: PurchaseInvoiceRecord, root: string, read: Reader, now: Date) {
  const cards: StockCardRecord[] = [];
  for (const { stokId } of invoice.kalemler) {
    const card = stokId ? await read.record(stockCard, `${root}/stok/${stokId}`) : undefined;
    if (card) cards.push(card);
  }
  return invoiceAcceptance(invoice, cards, now);
}
