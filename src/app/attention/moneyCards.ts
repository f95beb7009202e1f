/*
 * Builds the two cards of the cash desk: receivables whose payment day has come, and recurring
 * expenses to be paid. The receivables arrive ready in `DueRecords`, while the expenses are worked
 * out here from the session and `now`. Both cards carry a total in `detail`, and both are withheld
 * from those who don't use the cash desk. Tapping a receivable opens the list of receivables,
 * whereas tapping an expense starts settling it.
 */
import type { AttentionView } from '#/app/attention/attentionView';
import type { HomeCard } from '#/app/attention/homeCard';
import { type DueRecords, moneyDue } from '#/app/today/due/dueRecords';
import { cashDeskPage } from '#/cash/pages';
import { settleRecurringExpense } from '#/cash/recurring/settleRecurringExpense';
import { receivablesPage } from '#/customers/pages';
import { pushScreen } from '#/kit/pages/pageStack';
import { clockOf } from '#/kit/text/calendar';
import { formatDayNearNow, formatMonthName } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { customerDisplayName } from '#/model/customer';
import { jobBalanceDue } from '#/model/job';
import { dueRecurringExpenses, totalToPay } from '#/model/recurringExpense';
import IconPayments from '~icons/ic/outline-payments';
import IconReceipt from '~icons/ic/outline-receipt-long';

/** Money that was to come in today, and money to be paid. */
export function moneyCards(
  { session, rights, now }: AttentionView,
  { payments = [] }: DueRecords,
): HomeCard[] {
  if (!rights.usesCashDesk) return [];
  // Expenses that aren't there yet count as none, which gives a card without lines.
  const expenses = dueRecurringExpenses(session.recurringExpenses.value ?? [], now);
  const opensReceivables = () => pushScreen(receivablesPage);
  return [
    {
      kind: 'alacak',
      title: 'Ödeme günü gelen alacaklar',
      area: 'KASA',
      icon: IconPayments,
      severity: 'uyari',
      summary: `${payments.length} alacağın ödeme günü geldi`,
      detail: `Toplam ${formatLira(moneyDue(payments))}`,
      lines: payments.map(({ job, customer }) => ({
        key: `alacak:${job.id}`,
        title: customerDisplayName(customer),
        subtitle: joinNonBlankWithDot([
          `Kalan ${formatLira(jobBalanceDue(job))}`,
          `Ödeme günü ${formatDayNearNow(job.odemeGunu!, now)}`,
        ]),
        onTap: opensReceivables,
      })),
      onTap: opensReceivables,
    },
    {
      kind: 'gider',
      title: 'Ödenecek giderler',
      area: 'KASA',
      icon: IconReceipt,
      severity: 'uyari',
      summary: `${expenses.length} gider ödenecek`,
      detail: `Toplam ${formatLira(totalToPay(expenses))}`,
      lines: expenses.map(({ expense, first, months }) => {
        // The key carries the year and month of `first`, the month that the line names. When that
        // month changes, the same expense gets a new key and counts as new.
        const { year, month } = clockOf(first);
        return {
          key: `gider:${expense.id}:${year}-${month}`,
          title: expense.ad,
          subtitle: joinNonBlankWithDot([
            formatLira(expense.tutar),
            formatMonthName(first),
            months > 1 ? `${months} ay bekliyor` : '',
          ]),
          // Passes on the same `first` that the line shows, so the month settled is the month
          // read. With `months` at 3 the line also says "3 ay bekliyor", but one tap hands over
          // only that one month.
          onTap: () => settleRecurringExpense(session, expense, first),
        };
      }),
      onTap: () => pushScreen(cashDeskPage),
    },
  ];
}
