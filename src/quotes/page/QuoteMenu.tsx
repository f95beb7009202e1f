import { useAppState, useBusiness, useCurrentUser } from '#/account/appState';
import { MoreActionsMenu } from '#/kit/controls/MoreActionsMenu';
import { usePage } from '#/kit/pages/usePage';
import type { QuoteRecord } from '#/model/quote';
import { needsApproverDecision } from '#/quotes/approval/approvalRules';
import { cancelQuoteWithAppointment, rejectQuoteAsApprover } from '#/quotes/ending/cancelQuote';
import { deleteQuote } from '#/quotes/ending/deleteQuote';
import { quoteEnding, quoteEndingTexts, quoteMenuFootnote } from '#/quotes/ending/quoteMenuRules';
import IconDelete from '~icons/ic/outline-delete';
import IconBlock from '~icons/ic/round-block';

/** The ways in which a quote ends for good. */
export function QuoteMenu({ quote }: { quote: QuoteRecord }) {
  const { repository } = useAppState();
  const viewer = { person: useCurrentUser(), business: useBusiness() };
  const page = usePage();
  const ending = quoteEnding(quote, viewer);

  function end() {
    if (ending === 'sil') return deleteQuote(repository, quote, page);
    return needsApproverDecision(quote, viewer)
      ? rejectQuoteAsApprover(repository, quote, page)
      : cancelQuoteWithAppointment(repository, quote, page);
  }

  return (
    <MoreActionsMenu
      tooltip="Diğer işlemler"
      onDarkBackground
      footnote={quoteMenuFootnote(quote)}
      actions={
        ending
          ? [
              {
                ...quoteEndingTexts(quote, ending),
                icon: ending === 'sil' ? IconDelete : IconBlock,
                destructive: true,
                onSelected: end,
              },
            ]
          : []
      }
    />
  );
}
