import { roundAwayFromZero, sumOf } from '#/kit/text/numbers';
import { type PurchaseLine, purchase, purchasePrices } from '#/model/purchase';
import { authorLabel } from '#/model/rights';
import { type StockCardRecord, stockCard } from '#/model/stockCard';
import { supplier } from '#/model/supplier';
import type { Write } from '#/model/writes';
import type { Answer } from '#cloud/functions/callable';
import type { PurchaseCall } from '#cloud/functions/purchasing/readPurchase';
import { readBusiness } from '#cloud/functions/readBusiness';
import type { Reader } from '#cloud/functions/reader';
import { Refusal, refusals } from '#cloud/functions/refusal';
import { readLastPrice } from '#cloud/functions/stock/lastPrice';
import { readListPrice } from '#cloud/functions/stock/listPrice';

interface Wanted {
  card: StockCardRecord;
  quantity: number;
  /** What is paid for one; 0 while nobody knows. */
  price: number;
  /** What is taken for one where only the limit asks: what it is sold for, if it was never bought. */
  estimate: number;
}

/** Opens one request for each wholesaler. Whether somebody has to approve it, all lines together decide. */
export async function createPurchase({ args, caller, cloud }: PurchaseCall, read: Reader): Promise<Answer> {
  const { root, rights } = caller;
  const lines: Wanted[] = [];
  for (const { stokId, miktar, birimFiyat = 0 } of args.kalemler ?? []) {
    if (miktar <= 0) continue;
    const card = await read.record(stockCard, `${root}/stok/${stokId}`);
    if (!card) throw refusals.notFound();
    const typed = rights.seesCosts ? birimFiyat : 0;
    const price = typed >= 1 ? typed : await readLastPrice(card, root, read);
    const estimate = price || Math.max(await readListPrice(card.id, root, read), 0);
    lines.push({ card, quantity: miktar, price, estimate });
  }
  if (lines.length === 0) throw new Refusal('invalid-argument', 'En az bir ürün ve miktar yaz.');

  const business = (await readBusiness(caller.business.id, read)) ?? caller.business;
  const estimated = sumOf(lines, ({ quantity, estimate }) => roundAwayFromZero(quantity * estimate));
  const waits = !rights.isOwner && estimated > business.satinAlmaEsigi;
  const durum = waits ? ('onayda' as const) : ('onaylandi' as const);
  const writes: Write[] = [];
  const ids: string[] = [];
  for (const supplierId of new Set(lines.map((line) => line.card.tedarikciId))) {
    const own = lines.filter((line) => line.card.tedarikciId === supplierId);
    const seller = supplierId ? await read.record(supplier, `${root}/tedarikciler/${supplierId}`) : undefined;
    const id = cloud.database.collection(`${root}/satinAlmalar`).doc().id;
    ids.push(id);
    const request = {
      ...purchase.read(id, {}, cloud.now),
      durum,
      onayGerekmedi: !waits,
      esik: business.satinAlmaEsigi,
      kalemler: own.map(purchaseLine),
      tedarikciId: seller?.id ?? '',
      tedarikciAd: seller?.ad ?? '',
      tedarikciTel: seller?.tel ?? '',
      not: args.not?.trim() ?? '',
      neden: args.neden?.trim() ?? '',
      isteyenUid: caller.uid,
      isteyenAd: authorLabel(caller.person, caller.business),
    };
    const prices = {
      kalemler: own.map(({ card, price }) => ({ stokId: card.id, birimFiyat: price })),
      tutar: worth(own),
    };
    writes.push(
      { path: `${root}/satinAlmalar/${id}`, set: purchase.whole(request) },
      {
        path: `${root}/satinAlmaFiyatlari/${id}`,
        set: { ...purchasePrices.whole(prices), guncelleme: cloud.now },
      },
    );
  }
  return { writes, answer: { ids, durum, ...(rights.seesCosts && { tutar: estimated }) } };
}

const worth = (lines: readonly Wanted[]) =>
  sumOf(lines, ({ quantity, price }) => roundAwayFromZero(quantity * price));

const purchaseLine = ({ card, quantity }: Wanted): PurchaseLine => ({
  stokId: card.id,
  ad: card.ad,
  birim: card.birim,
  kod: card.kod,
  tedarikciKodu: card.tedarikciKodu,
  miktar: quantity,
  // The depot reads the request and may not know prices: they lie apart.
  birimFiyat: 0,
  gelen: 0,
  hasarli: 0,
});
