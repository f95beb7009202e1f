import { isMap } from '#/model/record';
import { stockCardCostsFromMap } from '#/model/stockCard';
import type { Fields } from '#/model/writes';
import { readBusiness } from '#cloud/functions/readBusiness';
import { StockBook } from '#cloud/functions/stock/StockBook';
import { trigger } from '#cloud/functions/trigger';

/**
 * The depot enters what lies there, accounting writes later what it had cost. From then on it has an average cost, so
 * that the next delivery counts for its own quantity alone.
 */
export const followStockCost = trigger({
  name: 'maliyetIzle',
  documents: 'users/{business}/stokMaliyetleri/{id}',
  repeats: 'anew',
  async run({ business, documentId, path, before, after }, read, { now }) {
    const [earlier, price] = [priceIn(before), priceIn(after)];
    // A new card that brings its first goods along: whoever books them looks at their price. There may be thousands.
    const comesWithGoods = !before && isMap(after?.girisFiyatlari);
    if (price < 1 || price === earlier || comesWithGoods || hasAverage(after)) return undefined;
    if (hasAverage(await read.document(path))) return undefined;

    const profile = await readBusiness(business, read);
    if (!profile) return undefined;
    const book = new StockBook(profile, read, now);
    // An invoice writes the new price before its goods arrive.
    await book.priceWhatIsThere(documentId, earlier >= 1 ? earlier : price);
    return book.outcome();
  },
});

const priceIn = (costs: Fields = {}) => stockCardCostsFromMap(costs).alisFiyati ?? 0;
const hasAverage = (costs: Fields = {}) => (stockCardCostsFromMap(costs).ortalamaMaliyet ?? 0) >= 1;
