import type { SessionState } from '#/account/SessionState';
import { customerAsOfNow } from '#/data/customerQueries';
import { appointmentEditorPage, appointmentPage } from '#/jobs/pages';
import { pushScreen } from '#/kit/pages/pageStack';
import type { AppointmentRecord } from '#/model/appointment';
import { findCustomerById } from '#/model/customer';
import type { QuoteRecord } from '#/model/quote';
import { quotePage } from '#/quotes/pages';

type Customers = Pick<SessionState, 'customers'>;
const customerOf = ({ customers }: Customers, { musteriId }: { musteriId: string }) =>
  findCustomerById(customers.value ?? [], musteriId);

/** Right after signing in the phone doesn't have the customers yet. */
export async function changeAppointment(
  { customers, repository }: Pick<SessionState, 'customers' | 'repository'>,
  appointment: AppointmentRecord,
  initialDay?: Date,
): Promise<void> {
  const { id, musteriId } = appointment;
  const customer = customers.value
    ? findCustomerById(customers.value, musteriId)
    : await customerAsOfNow(repository, musteriId);
  void (customer
    ? pushScreen(appointmentEditorPage, { customer, appointment, ...(initialDay && { initialDay }) })
    : pushScreen(appointmentPage, { appointmentId: id }));
}

/** A sale gets its work day; one whose customer isn't on the phone is shown instead. */
export function planSale(session: Customers, quote: QuoteRecord) {
  const customer = customerOf(session, quote);
  return customer
    ? pushScreen(appointmentEditorPage, { customer, quote })
    : pushScreen(quotePage, { quoteId: quote.id });
}

/** The work that follows a survey. */
export function openFollowUpJobEditor(session: Customers, survey: AppointmentRecord) {
  const customer = customerOf(session, survey);
  return customer
    ? pushScreen(appointmentEditorPage, { customer, sourceVisit: survey })
    : pushScreen(appointmentPage, { appointmentId: survey.id });
}
