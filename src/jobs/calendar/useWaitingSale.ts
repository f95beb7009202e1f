import { usePlanViewer } from '#/jobs/calendar/usePlanViewer';
import { appointmentEditorPage } from '#/jobs/pages';
import { pushScreen } from '#/kit/pages/pageStack';
import { findCustomerById } from '#/model/customer';
import type { QuoteRecord } from '#/model/quote';
import { isOwnAcceptedQuoteWithoutAppointment } from '#/model/quoteLists';
import { computeUserRights } from '#/model/rights';
import { quotePage } from '#/quotes/pages';

/** An accepted sale that still needs its work day: whether this person may give it, and the page for that. */
export function useWaitingSale(quote: QuoteRecord) {
  const { person, business, customers } = usePlanViewer();
  const rights = computeUserRights(person, business);
  const mayPlan = rights.isOffice || isOwnAcceptedQuoteWithoutAppointment(rights, quote, person.id);
  const customer = findCustomerById(customers ?? [], quote.musteriId);
  return {
    mayPlan,
    customerIsHere: customer !== undefined,
    open: () =>
      mayPlan && customer
        ? pushScreen(appointmentEditorPage, { customer, quote })
        : pushScreen(quotePage, { quoteId: quote.id }),
  };
}
