import { formatLira } from '#/kit/text/money';
import { formatQuantityWithUnit, sumOf } from '#/kit/text/numbers';
import { type LineItem, lineItem, linesTotal } from '#/model/lineItem';
import { materialRequest } from '#/model/materialRequest';
import { isRetailSale, type QuoteRecord, quoteNetTotal } from '#/model/quote';
import { stockCard } from '#/model/stockCard';
import { isServiceCard } from '#/model/stockLevel';
import type { UserRecord } from '#/model/user';
import type { Fields, Write } from '#/model/writes';
import { callable } from '#cloud/functions/callable';
import { given } from '#cloud/functions/given';
import { handOverOf } from '#cloud/functions/material/soldGoods';
import { approvalByHand } from '#cloud/functions/quotes/automaticApproval';
import { readOwnQuote } from '#cloud/functions/quotes/readOwnQuote';
import { readBusiness } from '#cloud/functions/readBusiness';
import type { Reader } from '#cloud/functions/reader';
import { Refusal } from '#cloud/functions/refusal';
import { exactQuantity } from '#cloud/functions/stock/averageCost';
import { readListPrice } from '#cloud/functions/stock/listPrice';

const givenLine = given.map({
  stokId: given.optional(given.id),
  ad: given.text,
  miktar: given.decimal,
  birim: given.text,
  birimFiyat: given.whole,
  birimMaliyet: given.optional(given.whole),
});

/** Other goods for a customer who has bought already, while they are still in the depot. */
export const editRetailSale = callable({
  name: 'perakendeSatisiDuzenle',
  seconds: 30,
  arguments: { teklifId: given.id, kalemler: given.listOf(givenLine, 200) },
  may: ({ rights }) => rights.canSell,
  async run({ args: { teklifId, kalemler }, caller }, read) {
    const { root } = caller;
    const sale = await readOwnQuote(teklifId, caller, read);
    refuseUnlessOpen(sale);
    const business = (await readBusiness(caller.business.id, read)) ?? caller.business;
    const asked = kalemler.map(
      ({ stokId = null, birimMaliyet = 0, ...line }): LineItem => ({
        ...line,
        stokId,
        birimMaliyet: business.isletme ? 0 : birimMaliyet,
      }),
    );
    const requests = await read.records(materialRequest, `${root}/malzemeTalepleri`, (all) =>
      all.where('teklifId', '==', teklifId),
    );
    const handOvers = requests.filter(({ tur }) => tur === 'satis');
    // The sale itself says so a moment later.
    if (handOvers.some(({ durum }) => durum === 'teslim')) throw refuse(handedOver);
    const { lines, listPrices } = await checkGoods(asked, root, read);
    const changed = { ...sale, malzemeler: lines };
    const total = checkTotal(changed);

    const needsApproval =
      business.isletme && !caller.rights.isOwner && isForApprover(changed, sale, business, listPrices);
    const path = `${root}/teklifler/${teklifId}`;
    const saved: Fields = { malzemeler: lines.map(lineItem.write), toplam: total };
    const open = handOvers.filter(({ durum }) => durum === 'bekliyor' || durum === 'hazir');
    const change = (update: Fields) =>
      open.map(({ id }): Write => ({ path: `${root}/malzemeTalepleri/${id}`, update }));

    if (needsApproval) {
      const waiting = { durum: 'taslak', onay: 'bekliyor', onayNotu: '', sonucTarihi: null };
      return {
        writes: [
          { path, update: { ...saved, ...waiting } },
          approvalByHand(root, teklifId),
          ...change({ durum: 'iptal' }),
        ],
        answer: { durum: 'taslak', onay: 'bekliyor', toplam: total },
      };
    }
    return {
      writes: [{ path, update: saved }, ...change(handOverOf(changed))],
      answer: { durum: sale.durum, onay: sale.onay, toplam: total },
    };
  },
});

const refuse = (sentence: string) => new Refusal('failed-precondition', sentence);
const handedOver = 'Mal müşteriye teslim edilmiş; satış artık değişmez.';

function refuseUnlessOpen(sale: QuoteRecord): void {
  if (!isRetailSale(sale) || sale.durum !== 'kabul') {
    throw refuse('Yalnız kabul edilmiş satış buradan değişir.');
  }
  if (sale.teslim === 'tamam') throw refuse(handedOver);
  if (sale.faturaKdv > 0) throw refuse('Bu satışın faturası kesilmiş; satış artık değişmez.');
  if (sale.musteriOnay || sale.sozlesme) throw refuse('Müşteri bu satışı imzalamış; satış artık değişmez.');
}

/**
 * Only goods with a price that are really there. They are called as on their card: the depot hands over what the
 * line says. Gives the list price of each card too.
 */
async function checkGoods(asked: readonly LineItem[], root: string, read: Reader) {
  const lines = asked.map((line) => ({ ...line }));
  if (lines.length === 0) throw refuse('Stoktan en az bir ürün ekle.');
  const prices = new Map<string, number>();
  for (const { stokId, ad, miktar, birimFiyat } of lines) {
    // A line below zero would make the others cheaper, and add goods to the stock.
    if (miktar <= 0 || birimFiyat < 0) throw refuse(`${ad}: miktar ve fiyat sıfırdan büyük olmalı.`);
    const price = stokId ? await readListPrice(stokId, root, read) : 0;
    if (!stokId || price < 1) throw refuse(`${ad}: satış fiyatı yazılmamış; satılamaz.`);
    prices.set(stokId, price);
  }
  for (const cardId of prices.keys()) {
    const card = await read.record(stockCard, `${root}/stok/${cardId}`);
    const sold = lines.filter((line) => line.stokId === cardId);
    const quantity = exactQuantity(sumOf(sold, (line) => line.miktar));
    const there = card?.miktar ?? 0;
    if (quantity > there && !isServiceCard(card)) {
      const left = formatQuantityWithUnit(card?.birim ?? 'adet', Math.max(there, 0));
      throw refuse(`${card?.ad ?? sold[0]!.ad}: stokta ${left} var. Girişi olmayan ürün satılmaz.`);
    }
    for (const line of sold)
      Object.assign(line, { ad: card?.ad ?? line.ad, birim: card?.birim ?? line.birim });
  }
  return { lines, listPrices: prices };
}

function checkTotal(sale: QuoteRecord): number {
  if (linesTotal(sale.malzemeler) < sale.indirim) {
    const discount = formatLira(sale.indirim);
    throw refuse(`Onayda verilen ${discount} indirim ürünlerin toplamından büyük; ürün ekle.`);
  }
  const total = quoteNetTotal(sale);
  if (total < sale.odenen) {
    throw refuse(`Alınan ${formatLira(sale.odenen)} yeni tutardan fazla; satışı iptal edip yeniden yaz.`);
  }
  return total;
}

/** Cheaper than it was sold and than the list says, or grown beyond what goes out unseen. */
function isForApprover(
  changed: QuoteRecord,
  sale: QuoteRecord,
  { onayEsigi }: UserRecord,
  listPrices: ReadonlyMap<string, number>,
): boolean {
  const isCheaper = changed.malzemeler.some(({ stokId, birimFiyat }) => {
    const recorded = sale.malzemeler.find((line) => line.stokId === stokId);
    return birimFiyat < listPrices.get(stokId!)! && (!recorded || birimFiyat < recorded.birimFiyat);
  });
  const hasOutgrown = onayEsigi > 0 && quoteNetTotal(sale) < onayEsigi && quoteNetTotal(changed) >= onayEsigi;
  return isCheaper || hasOutgrown;
}
