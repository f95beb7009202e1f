import { costSummary } from '#/model/costSummary';
import { isQuoteDraftOrSent, type QuoteRecord } from '#/model/quote';
import type { Fields, Write } from '#/model/writes';
import type { Reader } from '#cloud/functions/reader';
import { changedCosts, materialCosts } from '#cloud/functions/stock/materialCosts';
import { readUnitCosts } from '#cloud/functions/stock/unitCosts';

/**
 * The cost of a quote follows the cards until the customer has decided; from then on it says what the sale was
 * worth, and changes with its lines alone.
 */
export async function quoteCosts(
  one: QuoteRecord,
  before: Fields | undefined,
  after: Fields | undefined,
  root: string,
  read: Reader,
  now: Date,
): Promise<Write[]> {
  const linesChanged = JSON.stringify(before?.malzemeler) !== JSON.stringify(after?.malzemeler);
  if (!isQuoteDraftOrSent(one) && !linesChanged) return [];
  const path = `${root}/teklifMaliyetleri/${one.id}`;
  const costOf = await readUnitCosts(
    one.malzemeler.map((line) => line.stokId),
    root,
    read,
  );
  const costs = changedCosts(materialCosts(one.malzemeler, costOf), await read.record(costSummary, path));
  return costs ? [{ path, set: { ...costs, guncelleme: now } }] : [];
}
