import { customerOf } from '#/account/customerOf';
import type { SessionState } from '#/account/SessionState';
import { appointmentEditorPage, appointmentPage } from '#/jobs/pages';
import { pushScreen } from '#/kit/pages/pageStack';
import type { AppointmentRecord } from '#/model/appointment';
import type { QuoteRecord } from '#/model/quote';
import { quotePage } from '#/quotes/pages';

type Session = Pick<SessionState, 'customers' | 'repository'>;

export async function changeAppointment(
  session: Session,
  appointment: AppointmentRecord,
  initialDay?: Date,
): Promise<void> {
  const customer = await customerOf(session, appointment.musteriId);
  void (customer
    ? pushScreen(appointmentEditorPage, { customer, appointment, ...(initialDay && { initialDay }) })
    : pushScreen(appointmentPage, { appointmentId: appointment.id }));
}

/** A sale gets its work day; one whose customer can't be read is shown instead. */
export async function planSale(session: Session, quote: QuoteRecord) {
  const customer = await customerOf(session, quote.musteriId);
  return customer
    ? pushScreen(appointmentEditorPage, { customer, quote })
    : pushScreen(quotePage, { quoteId: quote.id });
}

/** The work that follows a survey. */
export async function openFollowUpJobEditor(session: Session, survey: AppointmentRecord) {
  const customer = await customerOf(session, survey.musteriId);
  return customer
    ? pushScreen(appointmentEditorPage, { customer, sourceVisit: survey })
    : pushScreen(appointmentPage, { appointmentId: survey.id });
}
