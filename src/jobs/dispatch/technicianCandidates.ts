import { loadBeside } from '#/jobs/dispatch/planSteps';
import { timeWithLocative } from '#/jobs/dispatch/timeWithLocative';
import { plannedMinutes } from '#/jobs/editor/appointmentTimes';
import { daysBetween } from '#/kit/text/calendar';
import { formatDayMonth, formatTimeHm } from '#/kit/text/dates';
import { formatDurationMinutes } from '#/kit/text/durations';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { compareTurkish } from '#/kit/text/turkish';
import { type AppointmentRecord, appointmentWork } from '#/model/appointment';
import type { TeamMember } from '#/model/rights';

export interface TechnicianCandidate {
  uid: string;
  name: string;
  /** His first job in the way. */
  clash: AppointmentRecord | undefined;
  jobsOfDay: number;
  isCurrent: boolean;
}

/** Who could do a job at a time: the free ones first, and whoever has it already last. */
export function technicianCandidates(
  job: AppointmentRecord,
  start: Date,
  technicians: readonly TeamMember[],
  jobs: readonly AppointmentRecord[],
): TechnicianCandidate[] {
  const candidates = technicians.map(({ uid, ad }) => {
    const { clash, count } = loadBeside(job, uid, start, jobs);
    return { uid, name: ad, clash, jobsOfDay: count, isCurrent: job.atananUid === uid };
  });
  const rank = ({ isCurrent, clash }: TechnicianCandidate) => (isCurrent ? 2 : clash ? 1 : 0);
  return candidates.sort(
    (a, b) => rank(a) - rank(b) || a.jobsOfDay - b.jobsOfDay || compareTurkish(a.name, b.name),
  );
}

/** "2 iş · 14:30'da boş" */
export function technicianChoiceLine(
  { clash, jobsOfDay, isCurrent }: TechnicianCandidate,
  start: Date,
): string {
  const customer = clash?.musteriAd.trim();
  const busy = customer ? `${customer} işinde` : 'başka işte';
  return joinNonBlankWithDot([
    `${jobsOfDay} iş`,
    `${timeWithLocative(start)} ${clash ? busy : 'boş'}`,
    isCurrent ? 'şimdiki usta' : '',
  ]);
}

/** "Ayşe Demir · Kombi bakımı · Yarın 10:00 (1,5 sa)" */
export const appointmentPickerSummary = (job: AppointmentRecord, start: Date, now: Date) =>
  joinNonBlankWithDot([
    job.musteriAd.trim() || 'Müşteri',
    job.tur === 'kesif' ? 'Keşif' : appointmentWork(job),
    `${dayWord(start, now)} ${formatTimeHm(start)} (${formatDurationMinutes(plannedMinutes(job.sure))})`,
  ]);

function dayWord(day: Date, now: Date): string {
  const days = daysBetween(day, now);
  return ['Dün', 'Bugün', 'Yarın'][days + 1] ?? formatDayMonth(day);
}
