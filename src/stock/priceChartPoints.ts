import type { QuotePriceEntry } from '#/stock/priceHistory';

/** Room for a dot above the highest and below the lowest price. */
export const chartMargin = 8;

/** Where each price stands: `x` from 0 to 1 by its date, `y` in pixels from the top. */
export function priceChartPoints(
  entries: readonly Pick<QuotePriceEntry, 'price' | 'date'>[],
  height: number,
): { x: number; y: number }[] {
  const prices = entries.map((entry) => entry.price);
  const lowest = Math.min(...prices);
  const span = Math.max(...prices) - lowest;
  const times = entries.map((entry) => entry.date.getTime());
  const first = times[0]!;
  const duration = times.at(-1)! - first || 1;
  const bottom = height - chartMargin;
  return entries.map(({ price }, index) => ({
    x: entries.length === 1 ? 0.5 : (times[index]! - first) / duration,
    y: span === 0 ? height / 2 : bottom - ((price - lowest) / span) * (bottom - chartMargin),
  }));
}
