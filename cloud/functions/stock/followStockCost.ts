import { isMap, text, whole } from '#/model/record';
import { stockCardCostsFromMap } from '#/model/stockCard';
import { type Fields, removed } from '#/model/writes';
import type { Effect } from '#cloud/functions/outcome';
import { readBusiness } from '#cloud/functions/readBusiness';
import type { Reader } from '#cloud/functions/reader';
import { StockBook } from '#cloud/functions/stock/StockBook';
import { trigger } from '#cloud/functions/trigger';

/**
 * The depot enters what lies there, accounting writes later what it had cost. From then on it has an average cost, so
 * that the next delivery counts for its own quantity alone. A price that was a slip is put right in that average, too.
 */
export const followStockCost = trigger({
  name: 'maliyetIzle',
  documents: 'users/{business}/stokMaliyetleri/{id}',
  repeats: 'anew',
  async run({ business, documentId, path, before, after }, read, { now }) {
    if (isMap(after?.dogruMaliyet)) return correctedCost(business, documentId, read, now);
    const [earlier, price] = [priceIn(before), priceIn(after)];
    // A new card that brings its first goods along: whoever books them looks at their price. There may be thousands.
    const comesWithGoods = !before && isMap(after?.girisFiyatlari);
    if (price < 1 || price === earlier || comesWithGoods || hasAverage(after)) return undefined;
    if (hasAverage(await read.document(path))) return undefined;

    const profile = await readBusiness(business, read);
    if (!profile) return undefined;
    const book = new StockBook(profile, read, now);
    // Orders and invoices write the new price before their goods arrive. Older cards hold the one before themselves.
    const ofCard = (await book.card(documentId))?.record.alisFiyati ?? 0;
    await book.priceWhatIsThere(documentId, [earlier, ofCard].find((known) => known >= 1) ?? price);
    return book.outcome();
  },
});

/**
 * Asked for by a person, once: the wish goes when it is done. Goods that are still to be booked, since their event comes
 * later, had the same wrong price.
 */
async function correctedCost(
  business: string,
  cardId: string,
  read: Reader,
  now: Date,
): Promise<Effect | undefined> {
  const path = `users/${business}/stokMaliyetleri/${cardId}`;
  const costs = await read.document(path);
  const wish = costs?.dogruMaliyet;
  const profile = await readBusiness(business, read);
  if (!isMap(wish) || !profile) return undefined;
  const book = new StockBook(profile, read, now);
  const by = text.read(wish.yapan, now, wish);
  const price = whole.read(wish.fiyat, now, wish);
  await book.setCost(cardId, price, { kind: 'maliyet', by });
  const waiting = isMap(costs?.girisFiyatlari) ? Object.keys(costs.girisFiyatlari) : [];
  const girisFiyatlari = Object.fromEntries(waiting.map((receipt) => [receipt, price]));
  const done = { dogruMaliyet: removed, ...(waiting.length > 0 && { girisFiyatlari }) };
  return { writes: [...book.outcome().writes, { path, merge: done }] };
}

const priceIn = (costs: Fields = {}) => stockCardCostsFromMap(costs).alisFiyati ?? 0;
const hasAverage = (costs: Fields = {}) => (stockCardCostsFromMap(costs).ortalamaMaliyet ?? 0) >= 1;
