/*
 * Shows one due expense as a row: its name with the oldest open month, the amount, and how far the
 * due day lies from now. The row keeps no state of its own. Its button hands the session, the
 * expense and that oldest month to settleRecurringExpense, so one press answers for one month.
 */
import { useAppState } from '#/account/appState';
import { settleRecurringExpense } from '#/cash/recurring/settleRecurringExpense';
import { ActionButton } from '#/kit/controls/ActionButton';
import { formatMonthName, relativeDayText } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import type { DueExpense } from '#/model/recurringExpense';
import styles from './DueExpenseRow.module.css';

interface DueExpenseRowProps extends DueExpense {
  /**
   * Given by the caller, so that the relative day text is reckoned from the caller's moment.
   */
  now: Date;
}

/** An expense whose day has come, with the oldest month that nobody has answered for. */
export function DueExpenseRow({ expense, first, months, now }: DueExpenseRowProps) {
  const session = useAppState();
  return (
    <div className={styles.row}>
      <div className={styles.texts}>
        <span className={styles.title}>
          {expense.ad} · {formatMonthName(first)}
        </span>
        <span className={styles.detail}>
          {formatLira(expense.tutar)} · ödeme günü {relativeDayText(first, now)}
        </span>
        {months > 1 && <span className={styles.detail}>{months} ay soruluyor (en eskisi önce)</span>}
      </div>
      <ActionButton variant="outlined" onClick={() => settleRecurringExpense(session, expense, first)}>
        Ödendi mi?
      </ActionButton>
    </div>
  );
}
