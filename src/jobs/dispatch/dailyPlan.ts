import { openAppointmentsBeforeDay } from '#/jobs/earlierAppointments';
import { isLateToStart } from '#/jobs/lateness';
import { asItKeepsBusy, isNobodysWork, techniciansOfDay } from '#/jobs/workOfDay';
import { isSameDay, startOfDay } from '#/kit/text/calendar';
import type { AppointmentRecord } from '#/model/appointment';
import {
  compareAppointmentsByTime,
  countsAsWork,
  isAppointmentOpen,
  isAppointmentOverrunning,
  isUnderway,
} from '#/model/appointmentState';
import { holdsMeetings, type TeamMember } from '#/model/rights';
import type { UserRecord } from '#/model/user';

export type DailyPlan = ReturnType<typeof dailyPlan>;

/** The office's view of a day: what is on, what was left over, and what nobody has yet. */
export function dailyPlan(
  appointments: readonly AppointmentRecord[],
  technicians: readonly TeamMember[],
  now: Date,
) {
  const jobs = asItKeepsBusy(appointments, technicians, now)
    .filter(countsAsWork)
    .sort(compareAppointmentsByTime);
  const today = jobs.filter((one) => isSameDay(one.zaman, now));
  const unassigned = unassignedOpenJobs(jobs, technicians, now);
  const count = (test: (job: AppointmentRecord) => boolean) => today.filter(test).length;
  return {
    technicians: techniciansOfDay(technicians, today),
    today,
    unassigned,
    unassignedToday: unassigned.filter((one) => isSameDay(one.zaman, now)).length,
    overdue: openAppointmentsBeforeDay(jobs, now),
    done: count((one) => one.durum === 'tamam'),
    inField: count(isUnderway),
    late: count((one) => isLateToStart(one, now)),
    overrunning: count((one) => isAppointmentOverrunning(one, now)),
  };
}

/** Also the work of somebody who has left, or is no technician any more. */
const unassignedOpenJobs = (
  jobs: readonly AppointmentRecord[],
  technicians: readonly TeamMember[],
  today: Date,
) =>
  jobs.filter(
    (one) => isAppointmentOpen(one) && one.zaman >= startOfDay(today) && isNobodysWork(technicians, one),
  );

/** Sales meetings that lie ahead, and nobody goes there. */
export const meetingsWithoutSeller = (
  appointments: readonly AppointmentRecord[],
  business: UserRecord,
  now: Date,
) =>
  appointments
    .filter(
      ({ tur, durum, zaman, atananUid }) =>
        tur === 'gorusme' &&
        durum === 'bekliyor' &&
        zaman >= startOfDay(now) &&
        !holdsMeetings(business, atananUid ?? ''),
    )
    .sort(compareAppointmentsByTime);

/** "2 görüşme satışçı bekliyor" */
export const meetingsWaitText = (count: number) => (count > 0 ? `${count} görüşme satışçı bekliyor` : '');

export function unassignedPhrase(count: number, ofToday: number): string {
  if (ofToday >= count) return count < 2 ? 'bugün' : 'hepsi bugün';
  return ofToday === 0 ? 'ileri tarihli' : `${ofToday} bugün, ${count - ofToday} ileri tarihli`;
}

/** The day in a few sentences, without those that have nothing to tell. */
export function dailyPlanSentences(plan: DailyPlan, salesWaiting: number, meetings = 0): string {
  const { unassigned, unassignedToday, late, overrunning } = plan;
  const phrase = unassignedPhrase(unassigned.length, unassignedToday);
  return [
    `${plan.technicians.length} usta, ${plan.today.length} iş.`,
    late > 0 && `${late} iş gecikti.`,
    overrunning > 0 && `${overrunning} iş planlı süresini aştı.`,
    unassigned.length > 0 && `${unassigned.length} iş henüz bir ustaya verilmedi (${phrase}).`,
    meetings > 0 && `${meetingsWaitText(meetings)}.`,
    salesWaiting > 0 && `${salesWaiting} satış iş günü bekliyor.`,
  ]
    .filter(Boolean)
    .join(' ');
}
