import { addDays } from '#/kit/text/calendar';
import { formatDateLong } from '#/kit/text/dates';
import type { QuoteRecord } from '#/model/quote';

type Sale = Pick<QuoteRecord, 'isyeriDisi' | 'teslimTarihi'>;

/** The last day on which a consumer may give back what he bought at home; null when he can't, or hasn't got it yet. */
export function withdrawalDeadline(sale: Sale, deliveryDate: Date | null = null): Date | null {
  const delivered = deliveryDate ?? sale.teslimTarihi;
  return sale.isyeriDisi && delivered ? addDays(delivered, 14) : null;
}

/** While it lasts, no money may be taken; it hasn't begun before the goods are there. */
export function inWithdrawalPeriod(sale: Sale & Pick<QuoteRecord, 'durum'>, now: Date): boolean {
  const deadline = withdrawalDeadline(sale);
  return sale.isyeriDisi && sale.durum === 'kabul' && (!deadline || now < addDays(deadline, 1));
}

export function withdrawalRightNotice(sale: Sale, deliveryDate: Date | null = null): string {
  const deadline = withdrawalDeadline(sale, deliveryDate);
  const until = deadline
    ? `Cayma süresi ${formatDateLong(deadline)} akşamı bitiyor; o güne kadar `
    : 'Süre malın teslim alındığı gün başlar; bitmeden ';
  return `Evde satış: müşterinin 14 gün cayma hakkı var. ${until}ödeme alınamaz (alınırsa iade edilir).`;
}

/** What is told wherever money is taken or asked for; undefined once he may keep what he bought, and pay. */
export const noticeWhileReturnable = (
  sale: Sale & Pick<QuoteRecord, 'durum'>,
  now: Date,
  teslimTarihi = sale.teslimTarihi,
) =>
  inWithdrawalPeriod({ ...sale, teslimTarihi }, now) ? withdrawalRightNotice(sale, teslimTarihi) : undefined;
