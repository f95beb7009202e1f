import type { CostSummary } from '#/model/costSummary';
import type { QuoteRecord } from '#/model/quote';
import { type KnownCosts, linesCostWithStock, linesWithoutCost } from '#/model/quoteFigures';
import { vatChoiceOf } from '#/model/user';
import { costBesidePrice } from '#/model/vat';

export interface QuoteCosts extends Omit<KnownCosts, 'ofQuote'> {
  /** The server's sums, by the quote's id. */
  summaries: ReadonlyMap<string, CostSummary>;
}

/** What the goods of a quote cost the business, in the money of its price; 0 for those who may not know. */
export function quoteMaterialCost(quote: QuoteRecord, costs: QuoteCosts): number {
  const { seesCosts, business, summaries } = costs;
  if (!seesCosts) return 0;
  const summary = business.isletme ? summaries.get(quote.id) : undefined;
  const cost = summary?.toplam ?? linesCostWithStock(quote.malzemeler, costs);
  return costBesidePrice(cost, vatChoiceOf(quote, business), business);
}

export function quoteMissingCostLines(quote: QuoteRecord, costs: QuoteCosts): number {
  const summary = costs.business.isletme ? costs.summaries.get(quote.id) : undefined;
  if (summary) return summary.maliyetsiz;
  return linesWithoutCost(quote.malzemeler, costs);
}

export const unpricedLinesText = (lines: number) => (lines > 0 ? `${lines} kalemin alış fiyatı yok` : '');

/** Stands with every profit; "" when all costs are known. */
export const missingCostText = (lines: number) =>
  lines > 0 ? `${unpricedLinesText(lines)}; kâr olduğundan yüksek görünür.` : '';

/** Where there is no room for that sentence, no profit is shown: 0 until the cost of every line is known. */
export const wholeMaterialCost = (quote: QuoteRecord, costs: QuoteCosts) =>
  quoteMissingCostLines(quote, costs) > 0 ? 0 : quoteMaterialCost(quote, costs);
