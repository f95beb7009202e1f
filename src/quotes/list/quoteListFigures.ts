import { formatLira } from '#/kit/text/money';
import { sumOf } from '#/kit/text/numbers';
import type { StatTile } from '#/kit/views/StatTileRow';
import { isQuoteDraftOrSent, type QuoteRecord, quoteNetTotal } from '#/model/quote';
import { quoteOpenBalance } from '#/model/quoteBalance';
import { type QuoteCosts, quoteMaterialCost, quoteMissingCostLines } from '#/model/quoteMaterialCost';

export function openQuotesHeroText(quotes: readonly QuoteRecord[]): string {
  const open = quotes.filter(isQuoteDraftOrSent);
  return open.length === 0
    ? 'Açık teklif yok'
    : `${open.length} açık teklif · ${formatLira(sumOf(open, quoteNetTotal))}`;
}

/** What was sold, what it cost, and what is still to be collected. */
export function acceptedFigures(
  quotes: readonly QuoteRecord[],
  costs: QuoteCosts,
  showsRemaining: boolean,
  isWhole: boolean,
): { tiles: StatTile[]; missingCosts: number } {
  const accepted = quotes.filter((quote) => quote.durum === 'kabul');
  if (accepted.length === 0) return { tiles: [], missingCosts: 0 };
  const total = sumOf(accepted, quoteNetTotal);
  const tiles: StatTile[] = [
    {
      value: isWhole ? formatLira(total) : '—',
      label: isWhole ? `${accepted.length} kabul edildi` : 'Kabul edildi',
      tone: 'tamam',
    },
  ];
  // Costs arrive after the quotes: until then all would be profit.
  const areCostsHere = isWhole && (!costs.business.isletme || costs.summaries.size > 0);
  if (costs.seesCosts) {
    const cost = sumOf(accepted, (quote) => quoteMaterialCost(quote, costs));
    tiles.push({ value: areCostsHere ? formatLira(cost) : '—', label: 'Maliyet' });
    tiles.push({ value: areCostsHere ? formatLira(total - cost) : '—', label: 'Kâr', tone: 'tamam' });
  }
  if (showsRemaining) {
    const open = sumOf(accepted, quoteOpenBalance);
    tiles.push({
      value: isWhole ? formatLira(open) : '—',
      label: 'Tahsil edilecek',
      ...(isWhole && open >= 1 && { tone: 'uyari' as const }),
    });
  }
  const missingCosts =
    costs.seesCosts && areCostsHere ? sumOf(accepted, (quote) => quoteMissingCostLines(quote, costs)) : 0;
  return { tiles, missingCosts };
}
