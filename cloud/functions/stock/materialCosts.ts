import { roundAwayFromZero } from '#/kit/text/numbers';
import { type CostSummary, costSummary } from '#/model/costSummary';
import type { LineItem } from '#/model/lineItem';
import type { Fields } from '#/model/writes';

/** What the goods of a quote or a job cost, by the cost of one piece from each card. */
export function materialCosts(
  lines: readonly Pick<LineItem, 'stokId' | 'ad' | 'miktar'>[],
  unitCostOf: (cardId: string | null, name: string) => number,
): Omit<CostSummary, 'id'> {
  const kalemler = lines.map(({ stokId, ad }) => ({
    stokId: stokId ?? '',
    ad,
    birimMaliyet: unitCostOf(stokId, ad),
  }));
  const costs = lines.map((line, index) => roundAwayFromZero(line.miktar * kalemler[index]!.birimMaliyet));
  return {
    toplam: costs.reduce((total, cost) => total + cost, 0),
    maliyetsiz: lines.filter((line, index) => line.miktar > 0 && kalemler[index]!.birimMaliyet === 0).length,
    kalemler,
  };
}

/** The fields to write, or undefined while the stored document says the same. */
export function changedCosts(
  costs: Omit<CostSummary, 'id'>,
  stored: CostSummary | undefined,
): Fields | undefined {
  const map = costSummary.whole(costs);
  return stored && JSON.stringify(costSummary.whole(stored)) === JSON.stringify(map) ? undefined : map;
}
