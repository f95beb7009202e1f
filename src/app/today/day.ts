import { appointmentsForPlanSection } from '#/jobs/earlierAppointments';
import { addDays, isSameDay } from '#/kit/text/calendar';
import type { AppointmentRecord } from '#/model/appointment';
import { compareAppointmentsByTime, isUnderway } from '#/model/appointmentState';
import { canSeeAppointment, computeUserRights } from '#/model/rights';
import { isEmployeeUser, type UserRecord } from '#/model/user';

export interface DayViewer {
  person: UserRecord;
  business: UserRecord;
}

/** Who plans or does the day's appointments; accounting and depot have other things to do. */
export function seesTheDay({ person, business }: DayViewer): boolean {
  const { isOwner, isOffice, isSalesOnly } = computeUserRights(person, business);
  return !business.isletme || isOwner || isOffice || isSalesOnly;
}

export const worksInDepot = (viewer: DayViewer) =>
  viewer.business.isletme && viewer.person.departmanlar.includes('depo') && !seesTheDay(viewer);

/** The appointments that somebody's home shows. */
export function dayOverview(appointments: readonly AppointmentRecord[], viewer: DayViewer, now: Date) {
  const { person, business } = viewer;
  const visible = appointments.filter((one) => canSeeAppointment(person, business, one));
  const ofDay = (day: Date) =>
    visible
      .filter((one) => one.durum !== 'iptal' && isSameDay(one.zaman, day))
      .sort(compareAppointmentsByTime);
  const closesWork = seesTheDay(viewer) && !computeUserRights(person, business).isSalesOnly;
  const today = ofDay(now);
  return {
    today,
    tomorrow: ofDay(addDays(now, 1)),
    closedToday: today.filter((one) => one.kapanis).length,
    unclosed: closesWork ? appointmentsForPlanSection(visible, now, business) : [],
    /** What the person is doing at this moment. */
    current: visible.find((one) => isUnderway(one) && isOwnWork(one, viewer)),
  };
}
export type DayOverview = ReturnType<typeof dayOverview>;

function isOwnWork({ atananUid }: AppointmentRecord, { person, business }: DayViewer): boolean {
  if (isEmployeeUser(person)) return !business.isletme || atananUid === person.id;
  if (!atananUid || atananUid === business.id) return true;
  return !business.isletme && !(atananUid in business.ekip);
}
