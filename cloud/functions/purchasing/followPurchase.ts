import { purchase } from '#/model/purchase';
import { purchaseInvoice } from '#/model/purchaseInvoice';
import { trigger } from '#cloud/functions/trigger';

/** Once an order is complete, its invoice waits for no goods any more. */
export const followPurchase = trigger({
  name: 'satinAlmaIzle',
  documents: 'users/{business}/satinAlmalar/{id}',
  repeats: 'anew',
  async run({ path, business }, read, { now }) {
    const order = await read.record(purchase, path);
    if (order?.durum !== 'tamam' || !order.faturaId) return undefined;
    const invoicePath = `users/${business}/alisFaturalari/${order.faturaId}`;
    const invoice = await read.record(purchaseInvoice, invoicePath);
    if (!invoice || invoice.durum === 'alindi') return undefined;
    const last = order.kabuller.at(-1);
    const update = { durum: 'alindi', alanAd: last?.alanAd ?? '', alinmaTarihi: last?.tarih ?? now };
    return { writes: [{ path: invoicePath, update }] };
  },
});
