import type { StockCardRecord } from '#/model/stockCard';

/** Those already in use, so that one thing isn't called by two names. */
export function categorySuggestions(cards: readonly Pick<StockCardRecord, 'kategori'>[]): string[] {
  const categories = new Set<string>();
  for (const { kategori } of cards) {
    if (kategori.trim()) categories.add(kategori.trim());
    if (categories.size === 8) break;
  }
  return [...categories];
}
