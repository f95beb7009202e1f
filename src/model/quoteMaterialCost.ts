import type { CostSummary } from '#/model/costSummary';
import { linesCost } from '#/model/lineItem';
import type { QuoteRecord } from '#/model/quote';
import { type KnownCosts, linesCostWithStock, quoteLineUnitCost } from '#/model/quoteFigures';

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

/** Lines whose cost nobody knows, which make the profit look larger than it is. */
export function quoteMissingCostLines(quote: QuoteRecord, costs: QuoteCosts): number {
  const summary = costs.isBusinessAccount ? costs.summaries.get(quote.id) : undefined;
  if (summary) return summary.maliyetsiz;
  return quote.malzemeler.filter((line) => line.miktar > 0 && quoteLineUnitCost(line, costs) < 1).length;
}
