import { readBilledOrder } from '#cloud/functions/purchasing/billedOrder';
import { settleInvoices } from '#cloud/functions/purchasing/settledInvoices';
import { trigger } from '#cloud/functions/trigger';

/** The invoices of an order follow what comes of it. */
export const followPurchase = trigger({
  name: 'satinAlmaIzle',
  documents: 'users/{business}/satinAlmalar/{id}',
  repeats: 'anew',
  async run(event, read, { now }) {
    if (!event.after?.faturaId) return undefined;
    const billed = await readBilledOrder(event.documentId, `users/${event.business}`, read, now);
    return billed && { writes: await settleInvoices(billed, event, read, now) };
  },
});
