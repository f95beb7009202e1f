/*
 * Lists the recurring expenses that are due at the given moment, under a heading with their total.
 * The total and the rows come from the same filtered list, so they cover the same expenses.
 */
import { useAppState } from '#/account/appState';
import { DueRecurringExpenseRow } from '#/cash/recurring/DueRecurringExpenseRow';
import { useLive } from '#/data/useLive';
import { AlignedRows } from '#/kit/frames/AlignedRows';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { formatLira } from '#/kit/text/money';
import { StatusNote } from '#/kit/views/StatusNote';
import { dueRecurringExpenses, totalToPay } from '#/model/recurringExpense';

/** The months that wait for an answer. No room is taken while there are none. */
export function DueExpensesCard({ now }: { now: Date }) {
  // While the live list has no value yet it counts as empty, so the card is absent then too.
  const due = dueRecurringExpenses(useLive(useAppState().recurringExpenses) ?? [], now);
  if (due.length === 0) return null;
  return (
    <section>
      <SectionHeading
        title="Ödenecek giderler"
        trailing={<StatusNote tone="uyari">{formatLira(totalToPay(due))}</StatusNote>}
      />
      <AlignedRows>
        {due.map((one) => (
          <DueRecurringExpenseRow key={one.expense.id} {...one} now={now} />
        ))}
      </AlignedRows>
    </section>
  );
}
