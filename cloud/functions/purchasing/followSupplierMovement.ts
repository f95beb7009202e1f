import { materialRequest } from '#/model/materialRequest';
import { purchaseInvoice } from '#/model/purchaseInvoice';
import { supplierMovement } from '#/model/supplierMovement';
import type { Write } from '#/model/writes';
import { correctCosts, readBilledOrder } from '#cloud/functions/purchasing/billedOrder';
import { settleInvoices } from '#cloud/functions/purchasing/settledInvoices';
import { readBusiness } from '#cloud/functions/readBusiness';
import { StockBook } from '#cloud/functions/stock/StockBook';
import { trigger } from '#cloud/functions/trigger';

/**
 * Who cancels the debt of an invoice has entered it wrongly. It is void then, and the depot's request with it; what
 * was taken in goes out of the stock again, for the right invoice brings it.
 */
export const followSupplierMovement = trigger({
  name: 'toptanciHareketiIzle',
  documents: 'users/{business}/tedarikciHareketleri/{id}',
  repeats: 'anew',
  async run(event, read, { now }) {
    const root = `users/${event.business}`;
    const debt = await read.record(supplierMovement, event.path);
    if (!debt?.iptal || !debt.faturaId) return undefined;
    const path = `${root}/alisFaturalari/${debt.faturaId}`;
    const invoice = await read.record(purchaseInvoice, path);
    const business = await readBusiness(event.business, read);
    if (!invoice || invoice.iptal || !business) return undefined;

    const { sebep, eden, tarih } = debt.iptal;
    const mark = { iptal: true, iptalSebep: sebep, iptalEden: eden, iptalTarihi: tarih ?? now };
    const writes: Write[] = [{ path, update: mark }];
    const requests = await read.records(materialRequest, `${root}/malzemeTalepleri`, (all) =>
      all.where('faturaId', '==', invoice.id),
    );
    for (const { id, durum } of requests) {
      if (durum !== 'iptal')
        writes.push({ path: `${root}/malzemeTalepleri/${id}`, update: { durum: 'iptal' } });
    }

    const billed = invoice.siparisId ? await readBilledOrder(invoice.siparisId, root, read, now) : undefined;
    if (!billed?.invoices.some(({ id }) => id === invoice.id)) return { writes };
    const stock = new StockBook(business, read, now);
    await correctCosts(stock, billed, { ...invoice, iptal: debt.iptal }, { isVoid: true });
    const left = billed.invoices.filter(({ id }) => id !== invoice.id);
    if (billed.order.faturaId === invoice.id) {
      const update = { faturaId: left[0]?.id ?? '', faturaNo: left[0]?.faturaNo ?? '' };
      writes.push({ path: `${root}/satinAlmalar/${billed.order.id}`, update });
    }
    const others = await settleInvoices({ ...billed, invoices: left }, event, read, now);
    return { writes: [...writes, ...stock.outcome().writes, ...others] };
  },
});
