import { formatLira } from '#/kit/text/money';
import { formatPercentTr, roundAwayFromZero } from '#/kit/text/numbers';
import type { CommissionRule } from '#/model/user';

/** "%3 · aylık 50.000 ₺ hedefi aşan kısımdan" */
export function describeCommissionRule({ tur, oran, hedef }: CommissionRule): string {
  if (oran <= 0) return 'Prim kuralı yok';
  const base = tur === 'hedefUstu' ? `aylık ${formatLira(hedef)} hedefi aşan kısımdan` : 'toplam satıştan';
  return `${formatPercentTr(oran)} · ${base}`;
}

/** What the sales of a month earn, in whole lira. */
export function commissionAmount({ tur, oran, hedef }: CommissionRule, sales: number): number {
  const base = tur === 'hedefUstu' ? sales - hedef : sales;
  return base > 0 && oran > 0 ? roundAwayFromZero((base * oran) / 100) : 0;
}
