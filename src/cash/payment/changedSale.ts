import { formatLira } from '#/kit/text/money';
import type { QuoteRecord } from '#/model/quote';
import { quoteOpenBalance } from '#/model/quoteBalance';

/** Why a payment for a sale isn't written that was entered while others went on with it. */
export function changedSale(before: QuoteRecord, sale: QuoteRecord, amount: number): string | null {
  if (sale.durum === 'iptal') return 'Bu satış bu arada iptal edildi; ödeme yazılmadı.';
  if (sale.durum !== 'kabul') return 'Bu satış bu arada değişti; ödeme yazılmadı. Son hâline bak.';
  const open = quoteOpenBalance(sale);
  // More than is open is right when he who took it was asked; it isn't when a colleague has taken the same money.
  return amount > open && open < quoteOpenBalance(before)
    ? `Bu arada ödeme alınmış; kalan ${formatLira(open)}. Ödeme yeniden yazılmadı.`
    : null;
}
