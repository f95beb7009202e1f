import { formatLira } from '#/kit/text/money';
import { formatDecimalTr, roundAwayFromZero } from '#/kit/text/numbers';
import type { CommissionRule } from '#/model/user';

/** "%2,25": as it was typed, for the amount has to be worked out again from it. */
export const formatRate = (rate: number) => `%${formatDecimalTr(rate)}`;

/** "%3 · aylık 50.000 ₺ hedefi aşan kısımdan" */
export function describeCommissionRule({ tur, oran, hedef }: CommissionRule): string {
  if (oran <= 0) return 'Prim kuralı yok';
  const base = tur === 'hedefUstu' ? `aylık ${formatLira(hedef)} hedefi aşan kısımdan` : 'toplam satıştan';
  return `${formatRate(oran)} · ${base}`;
}

/** What the sales of a month earn, in whole lira. */
export function commissionAmount({ tur, oran, hedef }: CommissionRule, sales: number): number {
  const base = tur === 'hedefUstu' ? sales - hedef : sales;
  return base > 0 && oran > 0 ? roundAwayFromZero((base * oran) / 100) : 0;
}
