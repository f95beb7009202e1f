import { formatQuantityWithUnit } from '#/kit/text/numbers';
import { leastQuantity } from '#/model/materialLine';
import type { PurchaseLine } from '#/model/purchase';
import { exactQuantity } from '#cloud/functions/stock/averageCost';

export const outstanding = ({ miktar, gelen }: Pick<PurchaseLine, 'miktar' | 'gelen'>) =>
  Math.max(exactQuantity(miktar - gelen), 0);
const surplus = ({ miktar, gelen }: PurchaseLine) => Math.max(exactQuantity(gelen - miktar), 0);

/** What was wrong with one receipt, line by line: "2 adet fazla geldi", "1 adet hasarlı". */
export function receiptDifferences(
  before: readonly PurchaseLine[],
  after: readonly PurchaseLine[],
): { ad: string; text: string }[] {
  return after.flatMap((line, index) => {
    const earlier = before[index];
    const said = (quantity: number, what: string) =>
      quantity > leastQuantity
        ? [{ ad: line.ad, text: `${formatQuantityWithUnit(line.birim, exactQuantity(quantity))} ${what}` }]
        : [];
    return [
      ...said(surplus(line) - (earlier ? surplus(earlier) : 0), 'fazla geldi'),
      ...said(line.hasarli - (earlier?.hasarli ?? 0), 'hasarlı'),
    ];
  });
}

export const missingGoods = (lines: readonly PurchaseLine[]) =>
  lines
    .filter((line) => outstanding(line) > leastQuantity)
    .map((line) => ({ ad: line.ad, text: `${formatQuantityWithUnit(line.birim, outstanding(line))} eksik` }));
