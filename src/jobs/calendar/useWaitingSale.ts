import { useAppState } from '#/account/appState';
import { usePlanViewer } from '#/jobs/calendar/usePlanViewer';
import { planSale } from '#/jobs/planWork';
import { pushScreen } from '#/kit/pages/pageStack';
import { findCustomerById } from '#/model/customer';
import type { QuoteRecord } from '#/model/quote';
import { isOwnAcceptedQuoteWithoutAppointment } from '#/model/quoteLists';
import { computeUserRights } from '#/model/rights';
import { quotePage } from '#/quotes/pages';

/** An accepted sale that still needs its work day: whether this person may give it, and the page for that. */
export function useWaitingSale(quote: QuoteRecord) {
  const session = useAppState();
  const { person, business, customers } = usePlanViewer();
  const rights = computeUserRights(person, business);
  const mayPlan = rights.isOffice || isOwnAcceptedQuoteWithoutAppointment(rights, quote, person.id);
  return {
    mayPlan,
    customerIsHere: findCustomerById(customers ?? [], quote.musteriId) !== undefined,
    open: () => (mayPlan ? planSale(session, quote) : pushScreen(quotePage, { quoteId: quote.id })),
  };
}
