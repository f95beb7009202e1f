/*
 * Draws one visit as a schedule row, joining it with the customer's record and the progress of
 * sales and appointments. What the row offers depends on the day and the visit's state: address,
 * call and directions are for today.
 */
import { useAppState, useBusiness, useCurrentUser } from '#/account/appState';
import { openAppointment } from '#/customers/appointments/openAppointment';
import { useLive } from '#/data/useLive';
import { ScheduleRow } from '#/jobs/calendar/ScheduleRow';
import { appointmentLineText, scheduleRowTexts } from '#/jobs/calendar/scheduleRowTexts';
import { callPhone, launchExternalUrl } from '#/kit/outside/outside';
import { buildMapsSearchLink } from '#/kit/text/phones';
import type { AppointmentRecord } from '#/model/appointment';
import { isAppointmentOpen } from '#/model/appointmentState';
import { findCustomerById } from '#/model/customer';

interface VisitRowProps {
  visit: AppointmentRecord;
  now: Date;
  /** Whoever is about to go needs the whole address, the phone and the way. */
  isToday?: boolean;
}

/** An appointment on the home of the day. */
export function VisitRow({ visit, now, isToday = false }: VisitRowProps) {
  const session = useAppState();
  const business = useBusiness();
  const person = useCurrentUser();
  // Customers that haven't loaded count as none, and the row then lives on what the visit itself
  // carries.
  const customer = findCustomerById(useLive(session.customers) ?? [], visit.musteriId);
  const progress = {
    salesAwaitingAppointment: useLive(session.salesAwaitingAppointment),
    openAppointments: useLive(session.openAppointments),
  };
  // The customer's record goes first; an empty address there falls back to the one on the visit,
  // as a missing customer does. The phone follows the same rule.
  const address = (customer?.adres || visit.musteriAdres).trim();
  const phone = (customer?.tel || visit.musteriTel).trim();
  const showsWay = isToday && isAppointmentOpen(visit) && address !== '';
  // Narrower than showsWay: calling and directions are offered while the visit waits or somebody
  // is on the way to it.
  const isAhead = isToday && (visit.durum === 'bekliyor' || visit.durum === 'yolda');
  // The second spread has to follow the first, because its detail replaces the one from
  // scheduleRowTexts and makes room for the address as an extra line.
  return (
    <ScheduleRow
      {...scheduleRowTexts(visit, { customer, business, today: now, progress })}
      {...(showsWay && { detail: appointmentLineText(visit, ''), extraLine: address })}
      onTap={() => openAppointment(visit, person, business)}
      onCall={isAhead && phone ? () => callPhone(phone) : undefined}
      onDirections={isAhead && address ? () => launchExternalUrl(buildMapsSearchLink(address)) : undefined}
    />
  );
}
