import { of } from 'rxjs';
import { useAppState, useBusiness, useCurrentUser } from '#/account/appState';
import { useCustomer } from '#/account/useCustomer';
import { useDevice } from '#/account/useDevice';
import { useQuery } from '#/account/useQuery';
import { watchSavedSignature } from '#/data/contractQueries';
import { watchCustomerLink } from '#/data/quoteQueries';
import { hasAnswered, useOnceRead } from '#/data/useOnceRead';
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
  const found = { customer: useCustomer(quote.musteriId), device: useDevice(quote.cihazId) };
  const customer = found.customer ?? undefined;
  const watchedLink = useQuery(watchCustomerLink, quote.id);
  const link = watchedLink.value;
  const signer = business.isletme ? quote.hazirlayanUid : repository.businessId;
  const signature = useWatch(
    () => (signer ? watchSavedSignature(repository, signer) : of(null)),
    [repository, signer],
  );
  const paper = {
    quote,
    business,
    customer,
    device: found.device ?? undefined,
    makerSignature: signature.value?.png ?? '',
  };
  const loadPdf = useQuotePdf(paper);
  const pdfOf = (sent: QuoteRecord) =>
    sent === quote ? loadPdf() : buildQuotePdf({ ...paper, quote: sent });
  const onceRead = useOnceRead(
    { customer, link, pdfOf },
    found.customer !== undefined &&
      found.device !== undefined &&
      hasAnswered(watchedLink) &&
      hasAnswered(signature),
  );
  return {
    quote,
    repository,
    customer,
    isWithColleague: !customer && isWithColleague(session, quote),
    link,
    loadPdf,
    awaitsDecision: needsApproverDecision(quote, { person, business }),
    sending: useSendQuote(quote, onceRead),
  };
}
export type QuoteOnPage = ReturnType<typeof useQuoteOnPage>;
