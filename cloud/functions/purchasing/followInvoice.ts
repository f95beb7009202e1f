import { invoiceAcceptance } from '#/model/invoiceAcceptance';
import { onceEach } from '#/model/materialLine';
import { materialRequestToMap } from '#/model/materialRequest';
import { billedOf, purchaseInvoice } from '#/model/purchaseInvoice';
import { text } from '#/model/record';
import { logSteps } from '#cloud/functions/log/logSteps';
import { heldAgainstOrder, orderedLine, readOrder } from '#cloud/functions/purchasing/invoiceOfOrder';
import { readBusiness } from '#cloud/functions/readBusiness';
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
    const fields = await read.document(path);
    const orderId = fields && text.read(fields.siparisId, now, fields);
    const order = orderId ? await readOrder(orderId, root, read) : undefined;
    if (!fields || !order || order.faturaId === documentId) return undefined;
    const business = await readBusiness(uid, read);
    if (!business) return undefined;

    const invoice = purchaseInvoice.read(documentId, fields, now);
    if (order.faturaId || order.durum === 'iptal') {
      // Cancelled or billed meanwhile: its goods won't come with the order, so the depot has to know of them.
      if (fields.talepId || invoice.durum === 'alindi') return undefined;
      const talepId = `fatura_${documentId}`;
      const request = materialRequestToMap(invoiceAcceptance(invoice, now));
      return {
        writes: [
          { path: `${root}/malzemeTalepleri/${talepId}`, set: request },
          { path, update: { talepId } },
        ],
      };
    }
    const stock = new StockBook(business, read, now);
    for (const line of onceEach(invoice.kalemler.filter((one) => one.maliyetDuzelt && one.stokId))) {
      const ordered = orderedLine(order, line);
      if (!ordered) continue;
      const { price, quantity } = billedOf(invoice.kalemler, line);
      await stock.correctCost(ordered.stokId, price - ordered.birimFiyat, Math.min(ordered.gelen, quantity), {
        kind: 'maliyet',
        source: invoice.faturaNo,
        by: invoice.giren,
      });
    }
    const { update, billedOtherwise, arrivedOtherwise } = heldAgainstOrder(invoice, order, now);
    return {
      writes: [
        ...stock.outcome().writes,
        ...(await logSteps(uid, event, [...billedOtherwise, ...arrivedOtherwise], read, now)),
        {
          path: `${root}/satinAlmalar/${order.id}`,
          update: { faturaNo: invoice.faturaNo, faturaId: documentId },
        },
        { path, update },
      ],
    };
  },
});
