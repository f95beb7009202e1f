import { addDays, isSameDay, momentAt, startOfDay } from '#/kit/text/calendar';
import type { AppointmentRecord } from '#/model/appointment';
import {
  compareAppointmentsByTime,
  countsAsWork,
  isAppointmentOpen,
  isUrgent,
} from '#/model/appointmentState';
import { isSalesRepresentative, type UserRecord } from '#/model/user';

type Appointments = readonly AppointmentRecord[];

const isUnclosedWorkBefore = (one: AppointmentRecord, day: Date) =>
  countsAsWork(one) && !one.kapanis && one.zaman < startOfDay(day);

/** A customer still waits there; after a month he has called somebody else. Without a team work is given to nobody. */
const isWaitedFor = (one: AppointmentRecord, day: Date, hasTeam: boolean) =>
  (isUrgent(one) || (hasTeam && !one.atananUid)) && one.zaman >= addDays(day, -30);

/**
 * Work that was planned for an earlier day and still isn't done. Who has been forgotten comes first, then the latest:
 * what is oldest was done long ago, and nobody marked it.
 */
export function openAppointmentsBeforeDay(appointments: Appointments, day: Date, hasTeam = true) {
  const rank = (one: AppointmentRecord) => (isWaitedFor(one, day, hasTeam) ? 0 : 1);
  return appointments
    .filter((one) => isUnclosedWorkBefore(one, day) && isAppointmentOpen(one))
    .sort((a, b) => rank(a) - rank(b) || compareAppointmentsByTime(b, a));
}

/** Before, nobody closed finished work: it would all come back. */
const closedSince = momentAt(2026, 12, 1);

/** What earlier days have left to do; whoever works alone then closes what he has finished, the latest first. */
export function appointmentsForPlanSection(
  appointments: Appointments,
  day: Date,
  business: UserRecord,
): AppointmentRecord[] {
  const open = openAppointmentsBeforeDay(appointments, day, business.isletme);
  if (business.isletme) return open;
  if (isSalesRepresentative(business)) return [];
  const finished = appointments.filter(
    (one) =>
      one.durum === 'tamam' &&
      isUnclosedWorkBefore(one, day) &&
      (one.zaman >= closedSince || isSameDay(one.zaman, addDays(day, -1))),
  );
  return [...open, ...finished.sort((a, b) => compareAppointmentsByTime(b, a))];
}

/** "Dünden 2 açık iş" */
export function carriedOverJobsHeading(appointments: Appointments, day: Date): string {
  const yesterday = addDays(day, -1);
  const since = appointments.every((one) => one.zaman >= yesterday) ? 'Dünden' : 'Önceki günlerden';
  return `${since} ${appointments.length} açık iş`;
}
