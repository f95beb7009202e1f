import { leastQuantity } from '#/model/materialLine';
import { type PurchaseLine, type PurchaseRecord, purchase, purchasePrices } from '#/model/purchase';
import { billedOf, purchaseInvoice } from '#/model/purchaseInvoice';
import type { Answer } from '#cloud/functions/callable';
import {
  type PurchaseCall,
  readPurchase,
  refuseUnlessIn,
  wentOnMeanwhile,
} from '#cloud/functions/purchasing/readPurchase';
import {
  missingGoods,
  outstanding,
  receiptDifferences,
} from '#cloud/functions/purchasing/receiptDifferences';
import type { Reader } from '#cloud/functions/reader';
import { Refusal, refusals } from '#cloud/functions/refusal';
import { exactQuantity } from '#cloud/functions/stock/averageCost';
import { StockBook } from '#cloud/functions/stock/StockBook';

/** Sound goods go on the shelf; damaged ones are noted, and still waited for. */
export async function receivePurchase(call: PurchaseCall, read: Reader): Promise<Answer> {
  const { args, caller, cloud } = call;
  const { path, order, by, rights } = await readPurchase(call, read);
  if (!rights.receivesGoods) throw refusals.noRight();
  refuseUnlessIn(order, 'siparis', 'kismen');
  // Two people may count one delivery.
  if ((args.kabulSayisi ?? order.kabuller.length) !== order.kabuller.length) throw wentOnMeanwhile();
  const arrived = args.gelenler ?? [];
  const isWrong = arrived.some(({ gelen, hasarli }) => gelen < 0 || hasarli < 0);
  if (arrived.length !== order.kalemler.length || isWrong) throw refusals.badRequest();
  if (arrived.every(({ gelen, hasarli }) => gelen + hasarli <= leastQuantity)) {
    throw new Refusal('invalid-argument', 'Gelen miktarı yaz.');
  }

  const kalemler = order.kalemler.map(
    (line, index): PurchaseLine => ({
      ...line,
      gelen: exactQuantity(line.gelen + arrived[index]!.gelen),
      hasarli: exactQuantity(line.hasarli + arrived[index]!.hasarli),
    }),
  );
  const stock = new StockBook(caller.business, read, cloud.now);
  const priceOf = await prices(order, caller.root, read);
  const cause = { kind: 'alim', source: order.siparisNo, text: order.tedarikciAd, by } as const;
  for (const [index, line] of order.kalemler.entries()) {
    const price = priceOf(line, index) || ((await stock.card(line.stokId))?.lastPrice ?? 0);
    await stock.receive(line, arrived[index]!.gelen, price, cause);
  }

  const durum = kalemler.every((line) => outstanding(line) <= leastQuantity) ? 'tamam' : 'kismen';
  const receipt = {
    tarih: cloud.now,
    alanAd: by,
    not: args.not?.trim() ?? '',
    satirlar: order.kalemler.map(({ ad }, index) => ({ ad, ...arrived[index]! })),
  };
  const update = purchase.changes(
    { kalemler, kabuller: [...order.kabuller, receipt] },
    'kalemler',
    'kabuller',
  );
  const wrong = [...receiptDifferences(order.kalemler, kalemler), ...missingGoods(kalemler)];
  const { writes, messages } = stock.outcome();
  return {
    writes: [{ path, update: { ...update, durum } }, ...writes],
    messages,
    answer: { durum, farklar: wrong.map(({ ad, text }) => `${ad}: ${text}`) },
  };
}

/** As ordered; once an invoice has corrected a price, as invoiced. */
async function prices(order: PurchaseRecord, root: string, read: Reader) {
  const ordered = await read.record(purchasePrices, `${root}/satinAlmaFiyatlari/${order.id}`);
  const invoice = order.faturaId
    ? await read.record(purchaseInvoice, `${root}/alisFaturalari/${order.faturaId}`)
    : undefined;
  return (product: PurchaseLine, index: number) => {
    const { stokId } = product;
    const isCorrected = invoice?.kalemler.some((line) => line.maliyetDuzelt && line.stokId === stokId);
    if (invoice && isCorrected) return billedOf(invoice.kalemler, product).price;
    const line = ordered?.kalemler[index];
    return line?.stokId === stokId ? line.birimFiyat : 0;
  };
}
