/*
 * Shows up to three cards of work that waits for a decision, fed by four live lists of the
 * session. Approvals and sales get a card each with their own tiles, while surveys and checks
 * share one. A card is left out when nothing stands behind it, so with four empty lists nothing is
 * drawn.
 */
import { useAppState } from '#/account/appState';
import { ListCard } from '#/app/today/ListCard';
import { useLive } from '#/data/useLive';
import { WorkQueuesCard } from '#/jobs/dispatch/WorkQueuesCard';
import { QuoteListTile } from '#/quotes/list/QuoteListTile';

/** What the field and the sales staff have brought as far as somebody's decision. */
export function WaitingWork({ now }: { now: Date }) {
  const session = useAppState();
  // These lists are used without a check for undefined, so their sources must hold an array from
  // the first render on.
  const approvals = useLive(session.quotesAwaitingApproval);
  const sales = useLive(session.salesAwaitingAppointment);
  const surveys = useLive(session.surveysAwaitingJob);
  const checks = useLive(session.jobsAwaitingCheck);
  return (
    <>
      {approvals.length > 0 && (
        <ListCard title="Onay bekleyen teklifler" count={approvals.length}>
          {approvals.map((quote) => (
            <QuoteListTile key={quote.id} quote={quote} now={now} />
          ))}
        </ListCard>
      )}
      {sales.length > 0 && (
        <ListCard title="İş başlangıcı bekleyen satışlar" count={sales.length}>
          {sales.map((quote) => (
            <QuoteListTile key={quote.id} quote={quote} now={now} />
          ))}
        </ListCard>
      )}
      {surveys.length + checks.length > 0 && <WorkQueuesCard />}
    </>
  );
}
