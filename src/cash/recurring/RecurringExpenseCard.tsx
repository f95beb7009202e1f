/*
 * Shows one recurring expense as a tappable row that opens its editor, with a status line below it
 * where a month can be settled. The status decides the rest of the lower part: its date is the
 * month that the button settles, and isDue picks the styling and the wording. Settling runs
 * through settleRecurringExpense with the session of this component.
 */
import { useAppState } from '#/account/appState';
import { recurringExpenseEditorPage } from '#/cash/pages';
import { dayOfMonthLabel } from '#/cash/recurring/dayOfMonthLabel';
import { settleRecurringExpense } from '#/cash/recurring/settleRecurringExpense';
import { ActionButton } from '#/kit/controls/ActionButton';
import { pushScreen } from '#/kit/pages/pageStack';
import { formatMonthName } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { ListRow } from '#/kit/views/ListRow';
import { RowAmount } from '#/kit/views/RowAmount';
import { type RecurringExpenseRecord, recurringExpenseStatusLine } from '#/model/recurringExpense';
import styles from './RecurringExpenseCard.module.css';

/** One monthly expense. Its month can be answered for here, the next one also ahead of its day. */
export function RecurringExpenseCard({ expense, now }: { expense: RecurringExpenseRecord; now: Date }) {
  const session = useAppState();
  const { ad, gun, kategori, aktif, tutar } = expense;
  // False for a paused expense and for someone without the cash desk right, so neither sees a
  // status or a button.
  const status = aktif && session.repository.rights.usesCashDesk && recurringExpenseStatusLine(expense, now);

  // The status text is cut at the space that follows a "·", which keeps the dot at the end of its
  // part: "a · b" becomes "a ·" and "b".
  return (
    <div className={styles.card}>
      <ListRow
        title={ad}
        detail={`Her ${dayOfMonthLabel(gun)} · ${aktif ? kategori : 'duraklatıldı'}`}
        trailing={<RowAmount color={aktif ? undefined : 'var(--inkMuted)'}>{formatLira(tutar)}</RowAmount>}
        onTap={() => pushScreen(recurringExpenseEditorPage, { expense })}
      />
      {status && (
        <div className={status.isDue ? styles.due : styles.status}>
          <span>
            {status.text.split(/(?<=·) /).map((part) => (
              <span key={part} className={styles.part}>
                {part}
              </span>
            ))}
          </span>
          <ActionButton
            variant={status.isDue ? 'contained' : 'text'}
            onClick={() => settleRecurringExpense(session, expense, status.date)}
          >
            {status.isDue ? 'Ödendi mi?' : `${formatMonthName(status.date)} öde`}
          </ActionButton>
        </div>
      )}
    </div>
  );
}
