import { AppointmentSummarySheet } from '#/customers/appointments/AppointmentSummarySheet';
import { openAppointment } from '#/customers/appointments/openAppointment';
import { openDialog } from '#/kit/pages/pageStack';
import type { AppointmentRecord } from '#/model/appointment';
import { type CustomerRecord, findCustomerById } from '#/model/customer';
import { computeUserRights, usesPlanningCalendar } from '#/model/rights';
import type { Actor } from '#/model/user';

export interface PlanViewer extends Actor {
  customers: readonly CustomerRecord[] | undefined;
}

/** A salesperson who gives appointments sees everybody's, but opens only what is his own. */
export function mayOpenPlanned(one: AppointmentRecord, { person, business, customers }: PlanViewer): boolean {
  if (!usesPlanningCalendar(person, business)) return true;
  if (one.tur === 'gorusme') return one.atananUid === person.id;
  return (
    computeUserRights(person, business).isSalesOnly &&
    findCustomerById(customers ?? [], one.musteriId) !== undefined
  );
}

/** What a tap on an appointment of the calendar or the team's plan leads to. */
export function openPlanAppointment(one: AppointmentRecord, viewer: PlanViewer) {
  if (!mayOpenPlanned(one, viewer)) return openDialog(AppointmentSummarySheet, { appointment: one });
  return openAppointment(one, viewer.person, viewer.business);
}
