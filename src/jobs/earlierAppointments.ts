import { addDays, startOfDay } from '#/kit/text/calendar';
import type { AppointmentRecord } from '#/model/appointment';
import { compareAppointmentsByTime, countsAsWork, isAppointmentOpen } from '#/model/appointmentState';

/** Work that was planned for an earlier day and still isn't done, oldest first. */
export const openAppointmentsBeforeDay = (appointments: readonly AppointmentRecord[], day: Date) =>
  appointments
    .filter(
      (one) => countsAsWork(one) && !one.kapanis && isAppointmentOpen(one) && one.zaman < startOfDay(day),
    )
    .sort(compareAppointmentsByTime);

/** "Dünden 2 açık iş" */
export function carriedOverJobsHeading(appointments: readonly AppointmentRecord[], day: Date): string {
  const yesterday = addDays(day, -1);
  const since = appointments.every((one) => one.zaman >= yesterday) ? 'Dünden' : 'Önceki günlerden';
  return `${since} ${appointments.length} açık iş`;
}
