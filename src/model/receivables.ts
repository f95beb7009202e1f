import { daysBetween } from '#/kit/text/calendar';
import { formatDayMonth } from '#/kit/text/dates';
import { sumOf } from '#/kit/text/numbers';
import { compareDates } from '#/kit/text/order';
import { type JobRecord, jobBalanceDue } from '#/model/job';
import type { QuoteRecord } from '#/model/quote';
import { quoteOpenBalance } from '#/model/quoteBalance';

export interface Receivables {
  jobs: JobRecord[];
  sales: QuoteRecord[];
}

/**
 * What customers still owe. A business with a team collects the money of a sale on the sale; its job would count
 * it twice.
 */
export function openReceivables(
  openJobs: readonly JobRecord[],
  acceptedSales: readonly QuoteRecord[],
  isBusinessAccount: boolean,
): Receivables {
  const jobs = openJobs.filter((one) => !one.iptal);
  if (!isBusinessAccount) return { jobs, sales: [] };
  const ofSales = new Set(acceptedSales.map((one) => one.randevuId));
  return {
    jobs: jobs.filter((one) => one.randevuId === null || !ofSales.has(one.randevuId)),
    sales: acceptedSales
      .filter((one) => quoteOpenBalance(one) >= 1)
      .sort((a, b) => compareDates(a.sonucTarihi ?? a.tarih, b.sonucTarihi ?? b.tarih)),
  };
}

export const outstandingOnJobs = ({ jobs }: Pick<Receivables, 'jobs'>) => sumOf(jobs, jobBalanceDue);
export const outstandingOnSales = ({ sales }: Pick<Receivables, 'sales'>) => sumOf(sales, quoteOpenBalance);

/** "Ödeme bugün", "Ödeme 3 gün gecikti", "Ödeme günü 5 Mart" */
export function paymentDueLabel(due: Date, now: Date): string {
  const days = daysBetween(due, now);
  if (days === 0) return 'Ödeme bugün';
  if (days === 1) return 'Ödeme yarın';
  return days < 0 ? `Ödeme ${-days} gün gecikti` : `Ödeme günü ${formatDayMonth(due)}`;
}
