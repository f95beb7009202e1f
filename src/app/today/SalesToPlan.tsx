/*
 * Lists sales that still wait for an appointment, live from the session, and draws nothing when
 * there are none.
 */
import { useAppState } from '#/account/appState';
import { ListCard } from '#/app/today/ListCard';
import { useLive } from '#/data/useLive';
import { QuoteListTile } from '#/quotes/list/QuoteListTile';

/** For accountants who also sell and give appointments. */
export function SalesToPlan({ now }: { now: Date }) {
  const sales = useLive(useAppState().salesAwaitingAppointment);
  // Stands after the hooks so that they run whether or not a sale waits.
  if (sales.length === 0) return null;
  return (
    <ListCard title="İş başlangıcı bekleyen satışlar" count={sales.length}>
      {sales.map((quote) => (
        <QuoteListTile key={quote.id} quote={quote} now={now} />
      ))}
    </ListCard>
  );
}
