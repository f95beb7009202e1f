import { costSummary } from '#/model/costSummary';
import { isQuoteDraftOrSent, isRetailSale, type QuoteRecord, quote } from '#/model/quote';
import { offeredCostOf, stockCostOf } from '#/model/stockCard';
import type { Fields, Write } from '#/model/writes';
import type { Reader } from '#cloud/functions/reader';
import { changedCosts, materialCosts, notedCost } from '#cloud/functions/stock/materialCosts';
import { readUnitCosts } from '#cloud/functions/stock/unitCosts';

/**
 * The cost of a quote follows the cards whenever it is saved, the last time when the customer says yes. From then on it
 * says what the sale was worth, and changes with its lines alone. Undefined when it stays.
 */
export async function quoteCosts(
  one: QuoteRecord,
  before: Fields | undefined,
  after: Fields | undefined,
  root: string,
  read: Reader,
  now: Date,
): Promise<Write[] | undefined> {
  const linesChanged = goodsIn(before, now) !== goodsIn(after, now);
  const isYes = after?.durum === 'kabul' && before?.durum !== 'kabul';
  if (!isQuoteDraftOrSent(one) && !linesChanged && !isYes) return undefined;
  const path = `${root}/teklifMaliyetleri/${one.id}`;
  const costOf = await readUnitCosts(
    one.malzemeler.map((line) => line.stokId),
    root,
    read,
    // Over the counter only what lies there is sold.
    isRetailSale(one) ? stockCostOf : offeredCostOf,
  );
  const stored = await read.record(costSummary, path);
  // What the sum knows, or an older offer itself.
  const known = [...(stored?.kalemler ?? []), ...one.malzemeler];
  if (isYes) {
    const costs = materialCosts(one.malzemeler, (id, name) => costOf(id) || notedCost(known, id, name));
    // Written even if it says the same: should this event come again after the last piece has left the shelf, it is
    // known to be done.
    return [{ path, set: { ...costSummary.whole(costs), guncelleme: now } }];
  }
  // When other goods join a sale, those that were sold before go on costing what they did.
  const sold = isQuoteDraftOrSent(one) ? [] : known;
  const lineCosts = materialCosts(one.malzemeler, (id, name) => notedCost(sold, id, name) || costOf(id));
  const costs = changedCosts(lineCosts, stored);
  return costs ? [{ path, set: { ...costs, guncelleme: now } }] : [];
}

/** Of two versions with the same goods, prices may differ: the goods cost what they did. */
const goodsIn = (fields: Fields | undefined, now: Date) =>
  JSON.stringify(
    quote.read('', fields ?? {}, now).malzemeler.map(({ stokId, ad, miktar }) => [stokId, ad, miktar]),
  );
