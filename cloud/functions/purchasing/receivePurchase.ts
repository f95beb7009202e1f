import { leastQuantity } from '#/model/materialLine';
import { type PurchaseLine, purchase } from '#/model/purchase';
import type { Answer } from '#cloud/functions/callable';
import { costOfArrived, readBilledOrder } from '#cloud/functions/purchasing/billedOrder';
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
  const billed = await readBilledOrder(order.id, caller.root, read, cloud.now);
  const cause = { kind: 'alim', source: order.siparisNo, text: order.tedarikciAd, by } as const;
  for (const [index, line] of (billed?.order.kalemler ?? []).entries()) {
    const { gelen } = arrived[index]!;
    if (gelen <= leastQuantity) continue;
    const birimFiyat = line.birimFiyat || ((await stock.card(line.stokId))?.lastPrice ?? 0);
    const costOf = (quantity: number) =>
      costOfArrived(billed?.invoices ?? [], { ...line, birimFiyat }, quantity);
    await stock.receive(line, gelen, (costOf(line.gelen + gelen) - costOf(line.gelen)) / gelen, cause);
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
