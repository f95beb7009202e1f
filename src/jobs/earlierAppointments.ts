import { addDays, isSameDay, momentAt, startOfDay } from '#/kit/text/calendar';
import type { AppointmentRecord } from '#/model/appointment';
import { compareAppointmentsByTime, countsAsWork, isAppointmentOpen } from '#/model/appointmentState';
import { isSalesRepresentative, type UserRecord } from '#/model/user';

type Appointments = readonly AppointmentRecord[];

const isUnclosedWorkBefore = (one: AppointmentRecord, day: Date) =>
  countsAsWork(one) && !one.kapanis && one.zaman < startOfDay(day);

/** Work that was planned for an earlier day and still isn't done, oldest first. */
export const openAppointmentsBeforeDay = (appointments: Appointments, day: Date) =>
  appointments
    .filter((one) => isUnclosedWorkBefore(one, day) && isAppointmentOpen(one))
    .sort(compareAppointmentsByTime);

/** Before, nobody closed finished work: it would all come back. */
const closedSince = momentAt(2026, 12, 1);

/** What earlier days have left to do; whoever works alone also closes what he has finished. */
export function appointmentsForPlanSection(
  appointments: Appointments,
  day: Date,
  business: UserRecord,
): AppointmentRecord[] {
  const open = openAppointmentsBeforeDay(appointments, day);
  if (business.isletme) return open;
  if (isSalesRepresentative(business)) return [];
  const finished = appointments.filter(
    (one) =>
      one.durum === 'tamam' &&
      isUnclosedWorkBefore(one, day) &&
      (one.zaman >= closedSince || isSameDay(one.zaman, addDays(day, -1))),
  );
  return [...open, ...finished].sort(compareAppointmentsByTime);
}

/** "Dünden 2 açık iş" */
export function carriedOverJobsHeading(appointments: Appointments, day: Date): string {
  const yesterday = addDays(day, -1);
  const since = appointments.every((one) => one.zaman >= yesterday) ? 'Dünden' : 'Önceki günlerden';
  return `${since} ${appointments.length} açık iş`;
}
