import { costSummary } from '#/model/costSummary';
import type { LineItem } from '#/model/lineItem';
import type { Fields } from '#/model/writes';
import { materialCosts } from '#cloud/functions/stock/materialCosts';
import type { Firm } from '#cloud/local/demo/story/Firm';

/** What the server works out for a quote or a job: the lines themselves hold no cost. */
export function costDocument(
  firm: Firm,
  lines: readonly Pick<LineItem, 'stokId' | 'ad' | 'miktar'>[],
): Fields {
  const costs = materialCosts(lines, (cardId) => (cardId ? firm.warehouse.unitCost(cardId) : 0));
  return { ...costSummary.whole(costs), guncelleme: firm.now };
}
