import Button from '@mui/material/Button';
import { useAppState, useBusiness, useCurrentUser } from '#/account/appState';
import { quoteApprovalDetail } from '#/app/dashboard/quoteApprovalDetail';
import { ActionButton } from '#/kit/controls/ActionButton';
import { pushScreen } from '#/kit/pages/pageStack';
import { formatLira } from '#/kit/text/money';
import { AlertGroupCard } from '#/kit/views/AlertGroupCard';
import { type QuoteRecord, quoteNetTotal, quoteNumberLabel } from '#/model/quote';
import { quoteMaterialCost, wholeMaterialCost } from '#/model/quoteMaterialCost';
import { mayApproveAsItIs } from '#/quotes/approval/approvalRules';
import { quickApproveQuote } from '#/quotes/approval/decideQuote';
import { quotePage } from '#/quotes/pages';
import { useCostsOfQuote } from '#/quotes/useQuoteCosts';
import IconRequestQuote from '~icons/ic/outline-request-quote';

/** A quote that waits for a yes. One with a discount, or sold below its cost, has to be looked at first. */
export function QuoteApprovalCard({ quote }: { quote: QuoteRecord }) {
  const session = useAppState();
  const viewer = { person: useCurrentUser(), business: useBusiness() };
  const costs = useCostsOfQuote(quote.id);
  const cost = quoteMaterialCost(quote, costs);
  const total = quoteNetTotal(quote);
  const isHarmless = costs.areKnown && quote.indirim === 0 && (cost < 1 || total >= cost);
  const name = `${quoteNumberLabel(quote)} ${quote.musteriAd || 'Müşteri'}`;
  return (
    <AlertGroupCard
      icon={IconRequestQuote}
      tone="uyari"
      title={`Teklif onayı · ${name} · ${formatLira(total)}`}
      description={quoteApprovalDetail(quote, wholeMaterialCost(quote, costs), viewer)}
    >
      <Button
        variant="outlined"
        aria-label={`İncele: ${name}`}
        onClick={() => pushScreen(quotePage, { quoteId: quote.id })}
      >
        İncele
      </Button>
      {isHarmless && mayApproveAsItIs(quote, viewer) && (
        <ActionButton
          variant="contained"
          aria-label={`Onayla: ${name}`}
          onClick={() => quickApproveQuote(session, quote, costs)}
        >
          Onayla
        </ActionButton>
      )}
    </AlertGroupCard>
  );
}
