import { toneColors } from '#/kit/statusTone';
import { formatLira } from '#/kit/text/money';
import { roundAwayFromZero } from '#/kit/text/numbers';

/** A loss is red; green is a profit only when all costs are in it. */
export function profitColor(net: number, cost: number, missingCosts: number): string {
  if (net < cost) return 'var(--danger)';
  return toneColors(missingCosts > 0 ? 'uyari' : 'tamam').color;
}

/** "7.000 ₺ (%35)": what remains of a price, and its share of it. */
export function profitText(net: number, cost: number): string {
  const profit = net - cost;
  return net >= 1
    ? `${formatLira(profit)} (%${roundAwayFromZero((profit * 100) / net)})`
    : formatLira(profit);
}
