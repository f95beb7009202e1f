import { useAppState } from '#/account/appState';
import { recordPaymentDialog } from '#/cash/payment/recordQuotePayment';
import { takePaymentForJob } from '#/cash/payment/takePaymentForJob';
import { goToVisit, setJobClosed } from '#/data/appointmentWrites';
import { closeJob } from '#/field/closing/closeJob';
import { jobPage, jobReviewPage } from '#/field/pages';
import { jobFormPage } from '#/jobs/pages';
import { askAndFinishSoldWork } from '#/jobs/visit/askAndFinishSoldWork';
import { setOutWithNotice } from '#/jobs/visit/setOutWithNotice';
import type { VisitOnPage } from '#/jobs/visit/useVisit';
import type { VisitAction } from '#/jobs/visit/visitSteps';
import { pushScreen } from '#/kit/pages/pageStack';
import { usePage } from '#/kit/pages/usePage';
import { quotePage } from '#/quotes/pages';

/** What each button of a visit's steps does. */
export function useVisitActions({
  appointment,
  customer,
  job,
  quote,
}: VisitOnPage): Record<VisitAction, () => unknown> {
  const session = useAppState();
  const { repository } = session;
  const page = usePage();
  const appointmentId = appointment.id;
  const review = () => void pushScreen(jobReviewPage, { appointmentId });
  const write = () => void pushScreen(jobFormPage, { appointmentId });
  const takePayment = () => job && takePaymentForJob(repository, job);
  // A closed job can't be closed again from its own page.
  const openForm = () =>
    void (job && pushScreen(jobPage, { jobId: job.id, ...(!appointment.kapanis && { appointmentId }) }));
  const start = () => goToVisit(repository, appointment, 'basladi', session.openAppointments.value);
  return {
    setOut: () => setOutWithNotice(session, appointment, customer, page),
    startAtOnce: start,
    start,
    finish: write,
    finishAtOnce: write,
    finishSoldWork: () => askAndFinishSoldWork(repository, appointment),
    writeAmount: write,
    check: review,
    lookAtMissing: review,
    lookAtWork: review,
    takeSalePayment: () => quote && recordPaymentDialog(repository, quote),
    openSale: () => void (quote && pushScreen(quotePage, { quoteId: quote.id })),
    takePayment,
    takeRest: takePayment,
    writeMissingAmount: () => void (job && pushScreen(jobFormPage, { job })),
    makeForm: openForm,
    openForm,
    close: () => job && closeJob(session, page, { appointmentId, job }),
    reopen: () => setJobClosed(repository, appointmentId, false),
  };
}
