import { formatLira } from '#/kit/text/money';
import { sumOf } from '#/kit/text/numbers';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { commissionAmount, describeCommissionRule } from '#/model/commissionRule';
import type { CommissionPaymentRecord } from '#/model/olderPayments';
import { isSalaryPlusCommission, type PayScheme } from '#/model/payProfile';
import { type QuoteRecord, quoteNetTotal } from '#/model/quote';
import type { CommissionRule } from '#/model/user';
import type { PayrollMonth } from '#/payroll/commission/watchPayrollMonth';

export interface Salesperson {
  uid: string;
  name: string;
  /** No longer in the team, but what he sold still counts. */
  hasLeft?: boolean;
}

/** What somebody sold in a month, and by which rule it earns. */
export interface SalespersonMonth extends Salesperson {
  sales: readonly QuoteRecord[];
  differences: readonly QuoteRecord[];
  rule: CommissionRule;
  /** A former version paid the month's commission. */
  payment: CommissionPaymentRecord | undefined;
  /** How he is paid, where that is chosen and has no commission. */
  otherPay: PayScheme | '';
}

/** A job that cost more than was quoted lowers the commission, unless the sale fell through. */
export const countsAsDifference = ({ farkTutar, durum }: Pick<QuoteRecord, 'farkTutar' | 'durum'>) =>
  farkTutar >= 1 && durum !== 'iptal';

/** A rate of his own takes the place of the business's. */
export function salespersonMonth(
  person: Salesperson,
  { accepted, changed, payments, profiles }: Omit<PayrollMonth, 'entries' | 'olderSalaries'>,
  rule: CommissionRule,
): SalespersonMonth {
  const { uid } = person;
  const { primOrani: ownRate = 0, sekil = '' } = profiles.find(({ id }) => id === uid) ?? {};
  return {
    ...person,
    sales: accepted.filter(({ hazirlayanUid, durum }) => hazirlayanUid === uid && durum === 'kabul'),
    differences: changed.filter((one) => one.hazirlayanUid === uid && countsAsDifference(one)),
    rule: ownRate > 0 ? { ...rule, oran: ownRate } : rule,
    payment: payments.find(({ satisciUid }) => satisciUid === uid),
    otherPay: isSalaryPlusCommission(sekil) ? '' : sekil,
  };
}

interface CommissionFigures {
  sales: number;
  commission: number;
  differences: number;
  /** Below 0 he owes the business. */
  payable: number;
}

export function commissionFigures({ sales, differences, rule }: SalespersonMonth): CommissionFigures {
  const sold = sumOf(sales, quoteNetTotal);
  const lost = sumOf(differences, ({ farkTutar }) => farkTutar);
  const commission = commissionAmount(rule, sold);
  return { sales: sold, commission, differences: lost, payable: commission - lost };
}

/** "62.000 ₺ satış · %3 · toplam satıştan · fark 1.500 ₺": stays in his account beside the amount. */
export function commissionSummaryLine(month: SalespersonMonth): string {
  const { sales, differences } = commissionFigures(month);
  return joinNonBlankWithDot([
    `${formatLira(sales)} satış`,
    describeCommissionRule(month.rule),
    differences > 0 ? `fark ${formatLira(differences)}` : '',
  ]);
}
