import { formatLira } from '#/kit/text/money';
import { sumOf } from '#/kit/text/numbers';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import type { StatTile } from '#/kit/views/StatTileRow';
import { cancelledPaymentsNote } from '#/model/cancelledPaymentsNote';
import { customerAccountTotals } from '#/model/customerAccountTotals';
import type { JobRecord } from '#/model/job';
import { type QuoteRecord, quoteNetTotal } from '#/model/quote';
import { quoteOpenBalance } from '#/model/quoteBalance';

export interface CustomerBalance {
  tiles: StatTile[];
  note: string;
  /** Something is left to pay on jobs and debts, which one payment can cover. */
  owesOnJobs: boolean;
  hasPayments: boolean;
}

const remainingTile = (remaining: number): StatTile => ({
  value: formatLira(remaining),
  label: 'Kalan',
  tone: remaining >= 1 ? 'uyari' : undefined,
});

/** Null while there is nothing to say. */
export function customerBalance(
  jobs: readonly JobRecord[],
  quotes: readonly QuoteRecord[],
  isBusinessAccount: boolean,
): CustomerBalance | null {
  const totals = customerAccountTotals(jobs, quotes, isBusinessAccount);
  const hasSales = isBusinessAccount && quotes.some((one) => one.durum === 'kabul');
  const { paidOnCancelledJobs: onJobs, paidOnCancelledSales: onSales, refunded } = totals;
  const overpaid = totals.remaining + totals.paid - totals.total;
  const owesOnJobs = totals.remaining > totals.salesRemaining;
  const isInTwoPlaces = owesOnJobs && totals.salesRemaining >= 1;
  const note = joinNonBlankWithDot([
    // One payment covers jobs and debts; who brings all that is left would find no place for the rest.
    isInTwoPlaces ? `Satışta kalan ${formatLira(totals.salesRemaining)} satışın sayfasından alınır` : '',
    overpaid >= 1 ? `${formatLira(overpaid)} fazla ödendi, ekstrede bakiyeden düşülür` : '',
    cancelledPaymentsNote({ onJobs, onSales, refunded }, formatLira) ?? '',
  ]);
  if (jobs.length === 0 && !hasSales && !note) return null;
  return {
    tiles: [
      { value: formatLira(totals.total), label: hasSales ? 'İş ve satış' : 'Toplam iş' },
      { value: formatLira(totals.paid), label: 'Alınan', tone: 'tamam' },
      remainingTile(totals.remaining),
    ],
    note,
    owesOnJobs,
    hasPayments: totals.paid + onJobs + onSales > 0,
  };
}

/** A sales representative sells; the work is done by others. */
export function representativeBalance(quotes: readonly QuoteRecord[]): CustomerBalance | null {
  if (quotes.length === 0) return null;
  const sales = quotes.filter((one) => one.durum === 'kabul');
  const sold = sumOf(sales, quoteNetTotal);
  const remaining = sumOf(quotes, quoteOpenBalance);
  return {
    tiles: [
      { value: `${sales.length} satış`, label: `${quotes.length} teklif` },
      { value: formatLira(sold), label: 'Satış', tone: 'tamam' },
      remainingTile(remaining),
    ],
    note: '',
    owesOnJobs: false,
    hasPayments: quotes.some((one) => one.odenen >= 1),
  };
}
