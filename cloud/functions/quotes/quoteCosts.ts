import { costSummary } from '#/model/costSummary';
import { isQuoteDraftOrSent, type QuoteRecord, quote } from '#/model/quote';
import type { Fields, Write } from '#/model/writes';
import type { Reader } from '#cloud/functions/reader';
import { changedCosts, materialCosts } from '#cloud/functions/stock/materialCosts';
import { readUnitCosts } from '#cloud/functions/stock/unitCosts';

/**
 * The cost of a quote follows the cards until the customer has decided; from then on it says what the sale was
 * worth, and changes with its lines alone. Undefined when it stays.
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
  if (!isQuoteDraftOrSent(one) && !linesChanged) return undefined;
  const path = `${root}/teklifMaliyetleri/${one.id}`;
  const costOf = await readUnitCosts(
    one.malzemeler.map((line) => line.stokId),
    root,
    read,
  );
  const costs = changedCosts(materialCosts(one.malzemeler, costOf), await read.record(costSummary, path));
  return costs ? [{ path, set: { ...costs, guncelleme: now } }] : [];
}

/** Of two versions with the same goods, prices may differ: the goods cost what they did. */
const goodsIn = (fields: Fields | undefined, now: Date) =>
  JSON.stringify(
    quote.read('', fields ?? {}, now).malzemeler.map(({ stokId, ad, miktar }) => [stokId, ad, miktar]),
  );
