import { formatLira } from '#/kit/text/money';
import type { MonthPeriod } from '#/kit/text/periods';
import { describeCommissionRule } from '#/model/commissionRule';
import { quoteNetTotal } from '#/model/quote';
import { businessDisplayName, type UserRecord } from '#/model/user';
import { commissionFigures, type SalespersonMonth } from '#/payroll/commission/salespersonMonth';

/** The month as it is sent to the salesperson. */
export function commissionSummaryText(
  month: SalespersonMonth,
  { label }: MonthPeriod,
  business: Pick<UserRecord, 'firmaAdi' | 'kullaniciAdi'>,
): string {
  const { sales, commission, differences, payable } = commissionFigures(month);
  return [
    `${businessDisplayName(business)} · satış primi`,
    `${month.name} · ${label}`,
    '',
    ...month.sales.map((quote) => `• ${quote.musteriAd}: ${formatLira(quoteNetTotal(quote))}`),
    '',
    `Satış ${formatLira(sales)} · prim ${formatLira(commission)} (${describeCommissionRule(month.rule)})`,
    ...(differences > 0 ? [`Yazılan fark −${formatLira(differences)}`] : []),
    payable < 0 ? `Borcun ${formatLira(-payable)}` : `Ödenecek ${formatLira(payable)}`,
  ].join('\n');
}
