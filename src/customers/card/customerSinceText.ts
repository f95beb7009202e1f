import { clockOf } from '#/kit/text/calendar';

/** "yeni müşteri", "müşteri 5 aydır", "müşteri 2 yıldır" */
export function customerSinceText(created: Date, today: Date): string {
  const from = clockOf(created);
  const to = clockOf(today);
  const begun = (to.year - from.year) * 12 + to.month - from.month;
  const months = to.day < from.day ? begun - 1 : begun;
  if (months < 1) return 'yeni müşteri';
  return months < 12 ? `müşteri ${months} aydır` : `müşteri ${Math.floor(months / 12)} yıldır`;
}
