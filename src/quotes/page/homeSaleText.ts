import { formatDateLong } from '#/kit/text/dates';
import type { QuoteRecord } from '#/model/quote';
import { inWithdrawalPeriod, withdrawalDeadline } from '#/model/withdrawalRight';

/** What the law asks of goods sold at a consumer's home. */
export function homeSaleText(quote: QuoteRecord, now: Date): string {
  if (quote.durum !== 'kabul') {
    return 'Evde satış · müşteri sözleşmeye tarihi ve iki cümleyi kendi el yazısıyla yazar, iki taraf imzalar; bir nüsha ve cayma formu müşteride kalır. Teklif tutarı vergiler dahil olmalı.';
  }
  const deadline = withdrawalDeadline(quote);
  if (!deadline) {
    return 'Evde satış · 14 günlük cayma süresi malın teslim alındığı gün başlar; bu sürede ödeme alınamaz.';
  }
  const day = formatDateLong(deadline);
  return inWithdrawalPeriod(quote, now)
    ? `Evde satış · cayma süresi ${day} akşamı bitiyor; o güne kadar ödeme alınamaz.`
    : `Evde satış · cayma süresi ${day} tarihinde bitti.`;
}
