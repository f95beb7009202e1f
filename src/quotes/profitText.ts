import { toneColors } from '#/kit/statusTone';
import { formatLira } from '#/kit/text/money';
import { roundAwayFromZero } from '#/kit/text/numbers';
import { isSalesRepresentative, type UserRecord } from '#/model/user';

/**
 * Whether the costs beside a price hold VAT, and what that means for the profit. A team enters them without, who works
 * alone with it: on an offer "+ KDV" he then earns more than the difference.
 */
export function vatInCosts(vatChoice: UserRecord['fiyatKdv'], business: UserRecord) {
  if (business.isletme) return { costNote: ' (KDV hariç)', profitNote: '' };
  return vatChoice === 'haric' && !isSalesRepresentative(business)
    ? { costNote: ' (KDV dahil)', profitNote: "Kâr, malzemenin KDV'si kadar düşük görünür." }
    : { costNote: '', profitNote: '' };
}

/** Green only when all costs are in it; red only for a loss that is certain. */
export function profitColor(net: number, cost: number, missingCosts: number, profitNote = ''): string {
  if (net < cost && !profitNote) return 'var(--danger)';
  return toneColors(net < cost || missingCosts > 0 ? 'uyari' : 'tamam').color;
}

/** "7.000 ₺ (%35)": what remains of a price, and its share of it. */
export function profitText(net: number, cost: number): string {
  const profit = net - cost;
  return net >= 1
    ? `${formatLira(profit)} (%${roundAwayFromZero((profit * 100) / net)})`
    : formatLira(profit);
}
