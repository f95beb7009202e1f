import { AppointmentSummarySheet } from '#/customers/appointments/AppointmentSummarySheet';
import { customerPage } from '#/customers/pages';
import { appointmentPage, salesMeetingPage } from '#/jobs/pages';
import { openDialog, pushScreen } from '#/kit/pages/pageStack';
import type { AppointmentRecord } from '#/model/appointment';
import { isMeetingFor } from '#/model/appointmentMarks';
import { computeUserRights } from '#/model/rights';
import type { UserRecord } from '#/model/user';

/**
 * What a tap on an appointment leads to: sales staff see the customer, not how the work is done, and on the customer's
 * own page a summary.
 */
export function openAppointment(
  one: AppointmentRecord,
  person: UserRecord,
  business: UserRecord,
  isOnCustomersPage = false,
) {
  if (isMeetingFor(one, business)) return pushScreen(salesMeetingPage, { appointmentId: one.id });
  if (business.isletme && computeUserRights(person, business).isSalesOnly) {
    if (isOnCustomersPage) return openDialog(AppointmentSummarySheet, { appointment: one });
    return pushScreen(customerPage, { customerId: one.musteriId });
  }
  return pushScreen(appointmentPage, { appointmentId: one.id });
}
