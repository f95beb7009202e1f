import { of } from 'rxjs';
import { useAppState, useBusiness, useCurrentUser } from '#/account/appState';
import { useCustomer } from '#/account/useCustomer';
import { useQuery } from '#/account/useQuery';
import { watchSavedSignature } from '#/data/contractQueries';
import { watchCustomerLink } from '#/data/quoteQueries';
import { useLive } from '#/data/useLive';
import { useWatch } from '#/data/useWatch';
import type { QuoteRecord } from '#/model/quote';
import { needsApproverDecision } from '#/quotes/approval/approvalRules';
import { buildQuotePdf } from '#/quotes/pdf/buildQuotePdf';
import { useQuotePdf } from '#/quotes/pdf/useQuotePdf';
import { useSendQuote } from '#/quotes/send/useSendQuote';
import { isWithColleague } from '#/quotes/withColleague';

/** The quote on screen with all that belongs to it. */
export function useQuoteOnPage(quote: QuoteRecord) {
  const session = useAppState();
  const { repository } = session;
  const person = useCurrentUser();
  const business = useBusiness();
  const customer = useCustomer(quote.musteriId) ?? undefined;
  const device = useLive(session.devices)?.find(({ id }) => id === quote.cihazId);
  const { value: link } = useQuery(watchCustomerLink, quote.id);
  const signer = business.isletme ? quote.hazirlayanUid : repository.businessId;
  const { value: signature } = useWatch(
    () => (signer ? watchSavedSignature(repository, signer) : of(null)),
    [repository, signer],
  );
  const paper = { quote, business, customer, device, makerSignature: signature?.png ?? '' };
  const loadPdf = useQuotePdf(paper);
  const pdfOf = (sent: QuoteRecord) =>
    sent === quote ? loadPdf() : buildQuotePdf({ ...paper, quote: sent });
  return {
    quote,
    repository,
    customer,
    isWithColleague: !customer && isWithColleague(session, quote),
    link,
    loadPdf,
    awaitsDecision: needsApproverDecision(quote, { person, business }),
    sending: useSendQuote({ quote, customer, link, pdfOf }),
  };
}
export type QuoteOnPage = ReturnType<typeof useQuoteOnPage>;
