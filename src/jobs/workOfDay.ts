import { grace } from '#/jobs/lateness';
import { isSameDay } from '#/kit/text/calendar';
import type { AppointmentRecord } from '#/model/appointment';
import { compareAppointmentsByTime, isAppointmentOpen, underwaySince } from '#/model/appointmentState';
import type { TeamMember } from '#/model/rights';

/** Whose day is shown. Nothing can be given to who has left, or is no technician any more. */
export type TechnicianOfDay = Pick<TeamMember, 'uid' | 'ad' | 'durdu'>;

/** What is still open with somebody who has left is nobody's; what he did stays his. */
export const isWorkOf = ({ uid, durdu }: TechnicianOfDay, one: AppointmentRecord) =>
  one.atananUid === uid && !(durdu && isAppointmentOpen(one));

export const isNobodysWork = (technicians: readonly TechnicianOfDay[], one: AppointmentRecord) =>
  !one.atananUid || (isAppointmentOpen(one) && !technicians.some((technician) => isWorkOf(technician, one)));

/**
 * The plan as it keeps the team busy. What somebody has set out for or begun today stands on today, from that hour,
 * whatever day it was planned for; what he forgot to finish on an earlier day keeps nobody busy. Today's own visits keep
 * their hour, unless he is there long before it. To see who is free: what is opened or written is the stored visit.
 */
export const asItKeepsBusy = (
  appointments: readonly AppointmentRecord[],
  technicians: readonly TechnicianOfDay[],
  now: Date,
): AppointmentRecord[] =>
  appointments.map((one) => {
    const since = underwaySince(one);
    if (!since || !isSameDay(since, now) || isNobodysWork(technicians, one)) return one;
    const isLongBefore = one.durum === 'basladi' && since.getTime() + grace < one.zaman.getTime();
    return isLongBefore || !isSameDay(one.zaman, now) ? { ...one, zaman: since } : one;
  });

/**
 * All of a day that isn't cancelled. Only today stands as it keeps the team busy: tomorrow's visit that somebody has
 * begun today may still take its hour tomorrow, and a day that is over stays as it was planned.
 */
export const visitsOfDay = (
  appointments: readonly AppointmentRecord[],
  day: Date,
  technicians: readonly TechnicianOfDay[],
  now: Date,
): AppointmentRecord[] =>
  (isSameDay(day, now) ? asItKeepsBusy(appointments, technicians, now) : appointments)
    .filter((one) => one.durum !== 'iptal' && isSameDay(one.zaman, day))
    .sort(compareAppointmentsByTime);

/** Also those who have left or have another duty now, for the days on which they finished something. */
export function techniciansOfDay(
  technicians: readonly TechnicianOfDay[],
  work: readonly AppointmentRecord[],
): readonly TechnicianOfDay[] {
  const others = new Map<string, TechnicianOfDay>();
  for (const { atananUid: uid, atananAd: ad, durum } of work) {
    if (durum === 'tamam' && uid && !technicians.some((one) => one.uid === uid)) {
      others.set(uid, { uid, ad, durdu: true });
    }
  }
  return [
    ...technicians.filter((one) => !one.durdu || work.some((job) => isWorkOf(one, job))),
    ...others.values(),
  ];
}
