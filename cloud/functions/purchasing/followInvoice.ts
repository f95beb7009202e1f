import { formatLira } from '#/kit/text/money';
import { formatQuantityWithUnit, roundAwayFromZero } from '#/kit/text/numbers';
import { joinPurchasePrices, type PurchaseRecord, purchase, purchasePrices } from '#/model/purchase';
import { invoiceLineTotal, type PurchaseInvoiceRecord, purchaseInvoice } from '#/model/purchaseInvoice';
import { text } from '#/model/record';
import type { Write } from '#/model/writes';
import { logSteps } from '#cloud/functions/log/logSteps';
import type { Step } from '#cloud/functions/log/step';
import { readBusiness } from '#cloud/functions/readBusiness';
import type { Reader } from '#cloud/functions/reader';
import { StockBook } from '#cloud/functions/stock/StockBook';
import { trigger } from '#cloud/functions/trigger';

/** An invoice that belongs to an order is held against it, once. */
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
    if (!fields || !order || order.faturaId) return undefined;
    const business = await readBusiness(uid, read);
    if (!business) return undefined;

    const invoice = purchaseInvoice.read(documentId, fields, now);
    const differences = orderDifferences(invoice, order);
    const stock = new StockBook(business, read, now);
    for (const line of invoice.kalemler.filter((one) => one.maliyetDuzelt && one.stokId && one.miktar > 0)) {
      const ordered = order.kalemler.find((one) => one.stokId === line.stokId);
      if (!ordered) continue;
      await stock.correctCost(
        line.stokId!,
        invoiceLineTotal(line) / line.miktar - ordered.birimFiyat,
        Math.min(ordered.gelen, line.miktar),
        { kind: 'maliyet', source: invoice.faturaNo, by: invoice.giren },
      );
    }
    const steps = differences.map(
      ({ product, toTeam }): Step => ({
        olay: 'satinalma.fark',
        tur: 'toptanci',
        yazi: `${order.siparisNo}: ${product} ${toTeam}`,
      }),
    );
    const writes: Write[] = [
      ...stock.outcome().writes,
      ...(await logSteps(uid, event, steps, read, now)),
      {
        path: `${root}/satinAlmalar/${order.id}`,
        update: { faturaNo: invoice.faturaNo, faturaId: documentId },
      },
    ];
    if (differences.length > 0) {
      writes.push({ path, update: { siparisFarklari: differences.map((one) => one.sentence) } });
    }
    return { writes };
  },
});

async function readOrder(id: string, root: string, read: Reader): Promise<PurchaseRecord | undefined> {
  const order = await read.record(purchase, `${root}/satinAlmalar/${id}`);
  const prices = await read.record(purchasePrices, `${root}/satinAlmaFiyatlari/${id}`);
  return order && joinPurchasePrices([order], new Map(prices ? [[id, prices]] : []))[0];
}

/** `toTeam` tells no purchase price: it goes into the log. */
interface Difference {
  product: string;
  sentence: string;
  toTeam: string;
}

function orderDifferences(invoice: PurchaseInvoiceRecord, order: PurchaseRecord): Difference[] {
  const hasArrived = order.kabuller.length > 0;
  return invoice.kalemler.flatMap((line): Difference[] => {
    const ordered = order.kalemler.find((one) => one.stokId !== '' && one.stokId === line.stokId);
    if (!ordered) {
      return [
        { product: line.ad, sentence: `${line.ad} siparişte yok`, toTeam: 'faturada var, siparişte yok' },
      ];
    }
    const { ad: product, birim, birimFiyat, gelen } = ordered;
    const price = line.miktar > 0 ? roundAwayFromZero(invoiceLineTotal(line) / line.miktar) : line.birimFiyat;
    const differences: Difference[] = [];
    if (price !== birimFiyat) {
      const sentence = `${product}: siparişte ${formatLira(birimFiyat)}, faturada ${formatLira(price)}`;
      differences.push({ product, sentence, toTeam: 'faturadaki fiyat siparişten farklı' });
    }
    if (hasArrived && gelen !== line.miktar) {
      const quantity = (count: number) => formatQuantityWithUnit(birim, count);
      const toTeam = `gelen ${quantity(gelen)}, faturada ${quantity(line.miktar)}`;
      differences.push({ product, sentence: `${product}: ${toTeam}`, toTeam });
    }
    return differences;
  });
}
