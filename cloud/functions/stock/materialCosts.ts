import { roundAwayFromZero, sumOf } from '#/kit/text/numbers';
import { type CostSummary, costSummary } from '#/model/costSummary';
import type { LineItem } from '#/model/lineItem';
import type { Fields } from '#/model/writes';

/** What the goods of a quote or a job cost, by the cost of one piece from each card. */
export function materialCosts(
  lines: readonly Pick<LineItem, 'stokId' | 'ad' | 'miktar'>[],
  unitCostOf: (cardId: string | null, name: string) => number,
): Omit<CostSummary, 'id'> {
  const kalemler = lines.map(({ stokId, ad, miktar }) => {
    const birimMaliyet = unitCostOf(stokId, ad);
    return { stokId: stokId ?? '', ad, birimMaliyet, miktar: birimMaliyet === 0 ? miktar : 0 };
  });
  const costs = lines.map((line, index) => roundAwayFromZero(line.miktar * kalemler[index]!.birimMaliyet));
  return {
    toplam: costs.reduce((total, cost) => total + cost, 0),
    maliyetsiz: lines.filter((line, index) => line.miktar > 0 && kalemler[index]!.birimMaliyet === 0).length,
    kalemler,
  };
}

type Noted = Pick<LineItem, 'stokId' | 'ad' | 'birimMaliyet'>;

/**
 * What one piece cost when it was sold or used, as some list has it; 0 while nobody knows. Goods of the stock may have been
 * worded anew for the customer since.
 */
export function notedCost(known: readonly Noted[], cardId: string | null, name: string): number {
  const priced = known.filter((line) => line.birimMaliyet > 0 && (line.stokId ?? '') === (cardId ?? ''));
  const found = priced.find((line) => line.ad === name) ?? (cardId ? priced[0] : undefined);
  return found?.birimMaliyet ?? 0;
}

/** The sum with the first cost that this card ever got; undefined where it lacks none. */
export function withFirstCost(sum: CostSummary, cardId: string, unitCost: number): Fields | undefined {
  const isLacking = (line: CostSummary['kalemler'][number]) => line.stokId === cardId && line.miktar > 0;
  const lacking = sum.kalemler.filter(isLacking);
  if (lacking.length === 0) return undefined;
  const completed = {
    toplam: sum.toplam + sumOf(lacking, ({ miktar }) => roundAwayFromZero(miktar * unitCost)),
    maliyetsiz: sum.maliyetsiz - lacking.length,
    kalemler: sum.kalemler.map((line) =>
      isLacking(line) ? { ...line, birimMaliyet: unitCost, miktar: 0 } : line,
    ),
  };
  return costSummary.changes(completed, 'toplam', 'maliyetsiz', 'kalemler');
}

/** The fields to write, or undefined while the stored document says the same. */
export function changedCosts(
  costs: Omit<CostSummary, 'id'>,
  stored: CostSummary | undefined,
): Fields | undefined {
  const map = costSummary.whole(costs);
  return stored && JSON.stringify(costSummary.whole(stored)) === JSON.stringify(map) ? undefined : map;
}
