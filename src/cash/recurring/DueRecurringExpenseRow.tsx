/*
 * Shows one due expense in the shared ListRow layout: name and oldest open month as title, amount
 * and due day as detail, the question as a button. The button settles the month in first alone;
 * with months at 3, the other two are still open after one answer.
 */
import { useAppState } from '#/account/appState';
import { settleRecurringExpense } from '#/cash/recurring/settleRecurringExpense';
import { ActionButton } from '#/kit/controls/ActionButton';
import { formatMonthName, relativeDayText } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { ListRow } from '#/kit/views/ListRow';
import type { DueExpense } from '#/model/recurringExpense';

interface DueRecurringExpenseRowProps extends DueExpense {
  /**
   * The moment against which the due day is put into words; the row reads no clock itself.
   */
  now: Date;
}

/** An expense whose day has come, with the oldest month that nobody has answered for. */
export function DueRecurringExpenseRow({ expense, first, months, now }: DueRecurringExpenseRowProps) {
  const session = useAppState();
  return (
    <ListRow
      title={`${expense.ad} · ${formatMonthName(first)}`}
      detail={
        <>
          {formatLira(expense.tutar)} · ödeme günü {relativeDayText(first, now)}
          {months > 1 && (
            <>
              <br />
              {months} ay soruluyor (en eskisi önce)
            </>
          )}
        </>
      }
      trailing={
        <ActionButton variant="outlined" onClick={() => settleRecurringExpense(session, expense, first)}>
          Ödendi mi?
        </ActionButton>
      }
    />
  );
}
