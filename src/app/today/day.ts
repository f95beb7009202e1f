import { appointmentsForPlanSection } from '#/jobs/earlierAppointments';
import { addDays, isSameDay } from '#/kit/text/calendar';
import type { AppointmentRecord } from '#/model/appointment';
import { compareAppointmentsByTime, latestUnderway } from '#/model/appointmentState';
import { canSeeAppointment } from '#/model/rights';
import { type Actor, isEmployeeUser } from '#/model/user';

/** Whoever works without a team has the day's appointments here; in a team, those who plan have homes of their own. */
export const seesTheDay = ({ business }: Actor) => !business.isletme;

export const worksInDepot = ({ person, business }: Actor) =>
  business.isletme && person.departmanlar.includes('depo');

/** The appointments that somebody's home shows. */
export function dayOverview(appointments: readonly AppointmentRecord[], viewer: Actor, now: Date) {
  const { person, business } = viewer;
  const visible = appointments.filter((one) => canSeeAppointment(person, business, one));
  const ofDay = (day: Date) =>
    visible
      .filter((one) => one.durum !== 'iptal' && isSameDay(one.zaman, day))
      .sort(compareAppointmentsByTime);
  const today = ofDay(now);
  return {
    today,
    tomorrow: ofDay(addDays(now, 1)),
    closedToday: today.filter((one) => one.kapanis).length,
    unclosed: appointmentsForPlanSection(visible, now, business),
    /** What the person is doing at this moment. */
    current: latestUnderway(visible.filter((one) => isOwnWork(one, viewer))),
  };
}
export type DayOverview = ReturnType<typeof dayOverview>;

/** An employee is shown nothing else; the owner also sees what others do. */
const isOwnWork = ({ atananUid }: AppointmentRecord, { person, business }: Actor) =>
  isEmployeeUser(person) || !atananUid || !(atananUid in business.ekip);
