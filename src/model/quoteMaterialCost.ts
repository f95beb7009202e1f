import type { CostSummary } from '#/model/costSummary';
import { linesCost } from '#/model/lineItem';
import type { QuoteRecord } from '#/model/quote';
import { type KnownCosts, linesCostWithStock, linesWithoutCost } from '#/model/quoteFigures';

export interface QuoteCosts extends Omit<KnownCosts, 'ofQuote'> {
  /** The server's sums, by the quote's id. */
  summaries: ReadonlyMap<string, CostSummary>;
}

/** What the goods of a quote cost the business; 0 for those who may not know. */
export function quoteMaterialCost(quote: QuoteRecord, costs: QuoteCosts): number {
  if (!costs.seesCosts) return 0;
  if (!costs.isBusinessAccount) return linesCost(quote.malzemeler);
  return costs.summaries.get(quote.id)?.toplam ?? linesCostWithStock(quote.malzemeler, costs);
}

export function quoteMissingCostLines(quote: QuoteRecord, costs: QuoteCosts): number {
  const summary = costs.isBusinessAccount ? costs.summaries.get(quote.id) : undefined;
  if (summary) return summary.maliyetsiz;
  return linesWithoutCost(quote.malzemeler, costs);
}

/** Stands with every profit; "" when all costs are known. */
export const missingCostText = (lines: number) =>
  lines > 0 ? `${lines} kalemin alış fiyatı yok; kâr olduğundan yüksek görünür.` : '';

/** Where there is no room for that sentence, no profit is shown: 0 until the cost of every line is known. */
export const wholeMaterialCost = (quote: QuoteRecord, costs: QuoteCosts) =>
  quoteMissingCostLines(quote, costs) > 0 ? 0 : quoteMaterialCost(quote, costs);
