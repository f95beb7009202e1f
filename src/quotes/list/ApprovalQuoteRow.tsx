import { useAppState, useBusiness, useCurrentUser } from '#/account/appState';
import { ActionButton } from '#/kit/controls/ActionButton';
import { type QuoteRecord, quoteNetTotal } from '#/model/quote';
import { wholeMaterialCost } from '#/model/quoteMaterialCost';
import { mayApproveAsItIs } from '#/quotes/approval/approvalRules';
import { quickApproveQuote } from '#/quotes/approval/decideQuote';
import { QuoteListTile } from '#/quotes/list/QuoteListTile';
import { profitText } from '#/quotes/profitText';
import { useCostsOfQuote } from '#/quotes/useQuoteCosts';
import IconCheck from '~icons/ic/round-check';
import styles from './ApprovalQuoteRow.module.css';

interface ApprovalQuoteRowProps {
  quote: QuoteRecord;
  now: Date;
}

/** A quote that waits: whoever sees what it earns approves it from here, everybody else on its page, which warns. */
export function ApprovalQuoteRow({ quote, now }: ApprovalQuoteRowProps) {
  const session = useAppState();
  const viewer = { person: useCurrentUser(), business: useBusiness() };
  const costs = useCostsOfQuote(quote.id);
  const cost = wholeMaterialCost(quote, costs);
  const net = quoteNetTotal(quote);
  return (
    <>
      <QuoteListTile quote={quote} now={now} />
      {costs.seesCosts && costs.areKnown && mayApproveAsItIs(quote, viewer) && (
        <div className={styles.decision}>
          <span className={styles.profit} style={{ color: net < cost ? 'var(--danger)' : undefined }}>
            {cost >= 1 && `Kâr ${profitText(net, cost)}`}
          </span>
          <ActionButton
            variant="contained"
            className={styles.approve}
            startIcon={<IconCheck />}
            onClick={() => quickApproveQuote(session, quote, costs)}
          >
            Onayla
          </ActionButton>
        </div>
      )}
    </>
  );
}
