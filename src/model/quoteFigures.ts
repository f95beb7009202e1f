import { roundAwayFromZero, sumOf } from '#/kit/text/numbers';
import type { CostSummary } from '#/model/costSummary';
import { type LabourLine, labourLinesTotal } from '#/model/labourLine';
import type { LineItem } from '#/model/lineItem';
import { quoteGrossTotal, quoteNetTotal } from '#/model/quote';
import { offeredCostOf, type StockCardRecord } from '#/model/stockCard';
import type { UserRecord } from '#/model/user';

/** A quote as it stands in the editor. */
export interface QuoteDraft {
  malzemeler: readonly LineItem[];
  /** Counts in a business with a team … */
  iscilikKalemleri: readonly LabourLine[];
  /** … and this single amount everywhere else. */
  iscilik: number;
  indirim: number;
}

export interface QuoteFigures {
  labour: number;
  subtotal: number;
  discount: number;
  net: number;
}

export function quoteFigures(draft: QuoteDraft, isBusinessAccount: boolean): QuoteFigures {
  const labour = isBusinessAccount ? labourLinesTotal(draft.iscilikKalemleri) : draft.iscilik;
  const quote = { ...draft, iscilik: labour };
  return {
    labour,
    subtotal: quoteGrossTotal(quote),
    discount: draft.indirim,
    net: quoteNetTotal(quote),
  };
}

export interface KnownCosts {
  seesCosts: boolean;
  business: Pick<UserRecord, 'isletme' | 'rol' | 'fiyatKdv'>;
  /** Of the quote that is edited or revised. */
  ofQuote?: CostSummary | undefined;
  stockCards: readonly Pick<
    StockCardRecord,
    'id' | 'kartTuru' | 'miktar' | 'ortalamaMaliyet' | 'alisFiyati'
  >[];
}

/**
 * As it was entered. A business's lines hold no cost, since the whole team reads them: it comes from the quote's cost
 * document, else from the stock card.
 */
export function quoteLineUnitCost(line: LineItem, costs: KnownCosts, costOf = offeredCostOf): number {
  if (!costs.seesCosts) return 0;
  if (line.birimMaliyet > 0 || !costs.business.isletme) return line.birimMaliyet;
  const known = costs.ofQuote?.kalemler.find(
    (entry) => entry.stokId === (line.stokId ?? '') && entry.ad === line.ad,
  );
  if (known && known.birimMaliyet > 0) return known.birimMaliyet;
  const card = line.stokId ? costs.stockCards.find((one) => one.id === line.stokId) : undefined;
  return card ? costOf(card) : 0;
}

/** How many lines make the profit look larger than it is, since nobody knows what they cost. */
export const linesWithoutCost = (lines: readonly LineItem[], costs: KnownCosts) =>
  lines.filter((line) => line.miktar > 0 && quoteLineUnitCost(line, costs) < 1).length;

/** As entered, too. Labour costs nothing here. */
export const linesCostWithStock = (lines: readonly LineItem[], costs: KnownCosts) =>
  sumOf(lines, (line) => roundAwayFromZero(line.miktar * quoteLineUnitCost(line, costs)));
