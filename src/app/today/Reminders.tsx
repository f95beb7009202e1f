/*
 * Gathers devices due for maintenance, ending warranties, due payments and expenses into one
 * column of attention cards. The records come ready from the page, and each card gets its list, a
 * function that words its badge and one that draws a row. The first three also lead to a page with
 * the full list.
 */
import { AttentionCard } from '#/app/today/due/AttentionCard';
import { type DueRecords, moneyDue } from '#/app/today/due/dueRecords';
import { MaintenanceDueRow, PaymentDueRow, WarrantyEndingRow } from '#/app/today/due/dueRows';
import { maintenanceDuePage, paymentsDuePage, warrantyEndingPage } from '#/app/today/pages';
import { DueRecurringExpenseRow } from '#/cash/recurring/DueRecurringExpenseRow';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { pushScreen } from '#/kit/pages/pageStack';
import { formatLira } from '#/kit/text/money';
import { type DueExpense, totalToPay } from '#/model/recurringExpense';
import styles from './Reminders.module.css';

interface RemindersProps {
  due: DueRecords;
  expenses: readonly DueExpense[];
  now: Date;
}

/** Whom to call, and what to pay: none of it has an hour, all of it is forgotten easily. */
export function Reminders({ due, expenses, now }: RemindersProps) {
  // Each of these may be undefined: for an employee the page hands in an empty object, and the
  // cards get the missing lists as they are.
  const { maintenance, warranties, payments } = due;
  // Badges for devices and jobs give a count, those for payments and expenses a sum in lira. The
  // expense row takes the whole entry as props, so the React key sits on the box around it, taken
  // from the expense inside.
  return (
    <aside className={styles.cards}>
      <SectionHeading title="Hatırlatmalar" />
      <AttentionCard
        title="Bakımı gelenler"
        badge={({ length }) => `${length} cihaz`}
        items={maintenance}
        onSeeAll={() => pushScreen(maintenanceDuePage)}
      >
        {(one) => <MaintenanceDueRow key={one.id} due={one} />}
      </AttentionCard>
      <AttentionCard
        title="Garantisi bitenler"
        badge={({ length }) => `${length} iş`}
        items={warranties}
        onSeeAll={() => pushScreen(warrantyEndingPage)}
      >
        {(one) => <WarrantyEndingRow key={one.id} due={one} />}
      </AttentionCard>
      <AttentionCard
        title="Ödemesi gelenler"
        badge={(all) => formatLira(moneyDue(all))}
        items={payments}
        onSeeAll={() => pushScreen(paymentsDuePage)}
      >
        {(one) => <PaymentDueRow key={one.id} due={one} />}
      </AttentionCard>
      <AttentionCard title="Ödenecek giderler" badge={(all) => formatLira(totalToPay(all))} items={expenses}>
        {(one) => (
          <div key={one.expense.id} className={styles.expense}>
            <DueRecurringExpenseRow {...one} now={now} />
          </div>
        )}
      </AttentionCard>
    </aside>
  );
}
