import { formatLira } from '#/kit/text/money';
import type { QuoteRecord } from '#/model/quote';
import { quoteOpenBalance } from '#/model/receivables';

/** The same for a sale: why a payment isn't written that was entered while others went on with it. */
export function changedSale(sale: QuoteRecord, amount: number): string | null {
  if (sale.durum === 'iptal') return 'Bu satış bu arada iptal edildi; ödeme yazılmadı.';
  if (sale.durum !== 'kabul') return 'Bu satış bu arada değişti; ödeme yazılmadı. Son haline bak.';
  const open = quoteOpenBalance(sale);
  return amount > open ? `Bu arada ödeme alınmış; kalan ${formatLira(open)}. Ödeme yeniden yazılmadı.` : null;
}
