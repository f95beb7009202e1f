import { toneColors } from '#/kit/statusTone';
import { formatLira } from '#/kit/text/money';
import { roundAwayFromZero } from '#/kit/text/numbers';

/** Green only when all costs are in it. */
export const profitColor = (net: number, cost: number, missingCosts: number) =>
  net < cost ? 'var(--danger)' : toneColors(missingCosts > 0 ? 'uyari' : 'tamam').color;

/** "7.000 ₺ (%35)": what remains of a price, and its share of it. */
export function profitText(net: number, cost: number): string {
  const profit = net - cost;
  return net >= 1
    ? `${formatLira(profit)} (%${roundAwayFromZero((profit * 100) / net)})`
    : formatLira(profit);
}
