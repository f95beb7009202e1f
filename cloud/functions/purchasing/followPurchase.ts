import { purchaseInvoice } from '#/model/purchaseInvoice';
import { logSteps } from '#cloud/functions/log/logSteps';
import { heldAgainstOrder, readOrder } from '#cloud/functions/purchasing/invoiceOfOrder';
import { trigger } from '#cloud/functions/trigger';

/** The invoice of an order follows what comes of it, until nothing more is awaited. */
export const followPurchase = trigger({
  name: 'satinAlmaIzle',
  documents: 'users/{business}/satinAlmalar/{id}',
  repeats: 'anew',
  async run(event, read, { now }) {
    const { business: uid, documentId } = event;
    const root = `users/${uid}`;
    const order = await readOrder(documentId, root, read);
    if (!order?.faturaId) return undefined;
    const path = `${root}/alisFaturalari/${order.faturaId}`;
    const invoice = await read.record(purchaseInvoice, path);
    if (!invoice || invoice.alinmaTarihi) return undefined;
    const { update, arrivedOtherwise } = heldAgainstOrder(invoice, order, now);
    return { writes: [{ path, update }, ...(await logSteps(uid, event, arrivedOtherwise, read, now))] };
  },
});
