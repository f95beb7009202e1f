/*
 * Turns a salesperson's month into plain text lines: a heading, one line per sale, then the
 * totals. The amounts come from `commissionFigures`, and the sale lines use the same net total
 * that it adds up, so they sum to the sales figure.
 */
import { formatLira } from '#/kit/text/money';
import type { MonthPeriod } from '#/kit/text/periods';
import { describeCommissionRule } from '#/model/commissionRule';
import { quoteNetTotal } from '#/model/quote';
import { businessDisplayName, type UserRecord } from '#/model/user';
import { commissionFigures, type SalespersonMonth } from '#/payroll/commission/salespersonMonth';

/** Once it stands in his account, what is still to be paid is said there. */
export const payableLabel = (isWritten: boolean) => (isWritten ? 'Prim toplamı' : 'Ödenecek');

/** The month as it is sent to the salesperson. */
export function commissionSummaryText(
  month: SalespersonMonth,
  { period, isWritten }: { period: MonthPeriod; isWritten: boolean },
  business: Pick<UserRecord, 'firmaAdi' | 'kullaniciAdi'>,
): string {
  const { sales, commission, differences, payable } = commissionFigures(month);
  // The empty strings are wanted as blank lines, so an absent difference is left out by spreading
  // an empty array. A payable of −150 loses its sign and reads as a debt of 150.
  return [
    `${businessDisplayName(business)} · satış primi`,
    `${month.name} · ${period.label}`,
    '',
    ...month.sales.map((quote) => `• ${quote.musteriAd}: ${formatLira(quoteNetTotal(quote))}`),
    '',
    `Satış ${formatLira(sales)} · prim ${formatLira(commission)} (${describeCommissionRule(month.rule)})`,
    ...(differences > 0 ? [`Yazılan fark −${formatLira(differences)}`] : []),
    payable < 0 ? `Borcun ${formatLira(-payable)}` : `${payableLabel(isWritten)} ${formatLira(payable)}`,
  ].join('\n');
}
