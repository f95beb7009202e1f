import { useAppState } from '#/account/appState';
import { recordPaymentDialog } from '#/cash/payment/recordQuotePayment';
import { jobReviewPage } from '#/field/pages';
import { setOutWithNotice } from '#/field/visit/setOutWithNotice';
import type { VisitOnPage } from '#/field/visit/useVisit';
import type { VisitAction } from '#/field/visit/visitSteps';
import { setAppointmentState } from '#/jobs/appointmentWrites';
import { pushScreen } from '#/kit/pages/pageStack';
import { usePage } from '#/kit/pages/usePage';
import { quotePage } from '#/quotes/pages';

/** What each button of a visit's steps does. */
export function useVisitActions({
  appointment,
  customer,
  quote,
}: VisitOnPage): Record<VisitAction, () => unknown> {
  const { repository } = useAppState();
  const page = usePage();
  const review = () => void pushScreen(jobReviewPage, { appointmentId: appointment.id });
  const start = () => setAppointmentState(repository, appointment.id, 'basladi');
  return {
    setOut: () => setOutWithNotice(repository, appointment, customer, page),
    startAtOnce: start,
    start,
    check: review,
    lookAtMissing: review,
    takeSalePayment: () => quote && recordPaymentDialog(repository, quote),
    openSale: () => void (quote && pushScreen(quotePage, { quoteId: quote.id })),
  };
}
