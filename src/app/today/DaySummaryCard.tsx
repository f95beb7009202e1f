/*
 * Sums up the day's money in three tiles and a line on expenses to pay. Collections, receivables
 * and due payments come from their own hooks, while the expenses are handed in by the page. A sum
 * whose records aren't there stays undefined up to formatLiraIfKnown, so an unknown amount isn't
 * passed on as zero.
 */
import { useQuery } from '#/account/useQuery';
import { useReceivables } from '#/account/useReceivables';
import { moneyDue } from '#/app/today/due/dueRecords';
import { useDueRecords } from '#/app/today/due/useDueRecords';
import { watchCollectionsBetween } from '#/data/cashQueries';
import { onlyWhole } from '#/data/onlyWhole';
import { addDays, startOfDay } from '#/kit/text/calendar';
import { formatLira, formatLiraIfKnown } from '#/kit/text/money';
import { StatTileRow } from '#/kit/views/StatTileRow';
import { outstandingOnJobs, outstandingOnSales } from '#/model/receivables';
import { type DueExpense, totalToPay } from '#/model/recurringExpense';
import styles from './DaySummaryCard.module.css';

interface DaySummaryCardProps {
  expenses: readonly DueExpense[];
  now: Date;
}

/** The day's money, for whoever keeps a team's books: what came in, what is still out, what has to be paid. */
export function DaySummaryCard({ expenses, now }: DaySummaryCardProps) {
  const today = startOfDay(now);
  // Asks from the start of today to the start of tomorrow, so the time of day in now doesn't
  // change the range.
  const { value: collections } = onlyWhole(useQuery(watchCollectionsBetween, today, addDays(today, 1))).state;
  const { payments } = useDueRecords();
  const receivables = useReceivables({ forSums: true });
  const open = receivables && outstandingOnJobs(receivables) + outstandingOnSales(receivables);
  const overdue = payments && moneyDue(payments);
  // An empty list adds up to 0, a missing one stays undefined: nothing came in is told apart from
  // not known yet.
  const received = collections?.reduce((sum, one) => sum + one.tutar, 0);
  const toPay = totalToPay(expenses);

  // Less than one lira is no reason to warn: 0.40 gets no tone, 1 gets the warning. An unknown
  // amount counts as 0 here. The line on expenses below draws its border at the same place.
  const warns = (amount = 0) => (amount >= 1 ? 'uyari' : undefined);
  return (
    <section>
      <StatTileRow
        tiles={[
          { label: 'Bugün gelen', value: formatLiraIfKnown(received), tone: 'tamam' },
          { label: 'Kalan alacak', value: formatLiraIfKnown(open), tone: warns(open) },
          { label: 'Günü gelen alacak', value: formatLiraIfKnown(overdue), tone: warns(overdue) },
        ]}
      />
      <p className={styles.toPay}>
        {toPay < 1
          ? 'Bugün ödenecek gider yok.'
          : `Bugün ödenecek: ${formatLira(toPay)} (${expenses.length} gider)`}
      </p>
    </section>
  );
}
