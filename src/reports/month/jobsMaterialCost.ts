import { roundAwayFromZero, sumOf } from '#/kit/text/numbers';
import type { CostSummary } from '#/model/costSummary';
import type { JobRecord } from '#/model/job';
import { goodsAmong, type LineItem } from '#/model/lineItem';
import { type KnownCosts, quoteLineUnitCost } from '#/model/quoteFigures';
import { stockCostOf } from '#/model/stockCard';
import { costBesidePrice } from '#/model/vat';

interface MaterialCost {
  cost: number;
  /** Lines whose cost nobody knows, which make the profit look larger than it is. */
  missing: number;
}

/**
 * What the material of jobs cost, in the money of their prices: as the server noted it when the job was done, else by
 * today's cards.
 */
export function jobsMaterialCost(
  jobs: readonly Pick<JobRecord, 'id' | 'malzemeler'>[],
  summaries: ReadonlyMap<string, CostSummary>,
  costs: KnownCosts,
): MaterialCost {
  const total = { cost: 0, missing: 0 };
  if (!costs.seesCosts) return total;
  for (const { id, malzemeler } of jobs) {
    const { cost, missing } = jobMaterialCost(goodsAmong(malzemeler), summaries.get(id), costs);
    total.cost += costBesidePrice(cost, costs.business.fiyatKdv, costs.business);
    total.missing += missing;
  }
  return total;
}

/** Names are cut when the server notes their cost. */
const keyOf = ({ stokId, ad }: Pick<LineItem, 'stokId' | 'ad'>) =>
  `${stokId ?? ''}|${ad.trim().slice(0, 120)}`;

/**
 * Where a price isn't known yet, the server keeps the quantity and adds it later. Older sums have none, and never get that
 * price.
 */
const followsPrices = ({ toplam, maliyetsiz, kalemler }: CostSummary) =>
  toplam + maliyetsiz > 0 && kalemler.filter(({ miktar }) => miktar > 0).length >= maliyetsiz;

function jobMaterialCost(
  lines: readonly LineItem[],
  summary: CostSummary | undefined,
  costs: KnownCosts,
): MaterialCost {
  if (summary && followsPrices(summary)) return { cost: summary.toplam, missing: summary.maliyetsiz };
  const noted = new Map<string, number>();
  for (const entry of summary?.kalemler ?? []) {
    const key = keyOf(entry);
    if (entry.birimMaliyet > 0 && !noted.has(key)) noted.set(key, entry.birimMaliyet);
  }

  const priced = lines.map((line) => ({
    quantity: line.miktar,
    unitCost: noted.get(keyOf(line)) ?? quoteLineUnitCost(line, costs, stockCostOf),
  }));
  return {
    cost: sumOf(priced, ({ quantity, unitCost }) => roundAwayFromZero(quantity * unitCost)),
    missing: priced.filter(({ quantity, unitCost }) => quantity > 0 && unitCost < 1).length,
  };
}
