import type { Paths } from '#/data/repository';
import { findScheduleConflict, plannedMinutes } from '#/jobs/editor/appointmentTimes';
import { atTime, clockOf, isSameDay } from '#/kit/text/calendar';
import { formatDayMonthTime, formatDayRelative, formatTimeHm, formatTimeOfDay } from '#/kit/text/dates';
import type { AppointmentRecord } from '#/model/appointment';
import { begunMeanwhile, isAppointmentOverdue, visitIsOver } from '#/model/appointmentState';
import { type Assignee, assignmentFields, type Course, courseOnceMoved } from '#/model/appointmentSteps';
import type { Write } from '#/model/writes';

/*
 * What the office does with a job on its plan: gives it to somebody, moves it, or both. Each step is worked out
 * here, with the words that tell of it; `takePlanStep` writes it and offers the way back.
 */

/** What isn't named stays. */
export interface PlanChange {
  start?: Date;
  assignee?: Assignee;
  /** What it says of how far the job is. */
  course?: Partial<Course>;
}
export interface PlanStep {
  change: PlanChange;
  message: string;
}

type Jobs = readonly AppointmentRecord[];

/**
 * The server tells technicians of the changed job, and takes along what the depot still has for it: written here, a list
 * that was handed over meanwhile would have all of it refused.
 */
export const planChangeWrite = (
  repository: Paths,
  job: AppointmentRecord,
  { start, assignee, course }: PlanChange,
): Write => ({
  path: repository.path('randevular', job.id),
  update: { ...(start && { zaman: start }), ...(assignee && assignmentFields(assignee)), ...course },
});

/** Who was at it, or on his way, isn't any more when it goes to a colleague or another day. */
function changeOf(job: AppointmentRecord, change: PlanChange): PlanChange {
  const { start = job.zaman, assignee } = change;
  const course = courseOnceMoved(job, { zaman: start, atananUid: assignee ? assignee.uid : job.atananUid });
  return course ? { ...change, course } : change;
}

/** Takes the change back: its keys with what stood there. */
export const changeBack = (job: AppointmentRecord, { start, assignee, course }: PlanChange): PlanChange => ({
  ...(start && { start: job.zaman }),
  ...(assignee && { assignee: { uid: job.atananUid, name: job.atananAd } }),
  ...(course && {
    course: Object.fromEntries(Object.keys(course).map((key) => [key, job[key as keyof Course]])),
  }),
});

/**
 * Why a step isn't taken back: the job's hour, person or state is no longer what the step left, and "Geri al" would
 * write over what others have done since.
 */
export function movedSinceStep(
  job: AppointmentRecord,
  { start = job.zaman, assignee, course }: PlanChange,
  latest: AppointmentRecord,
): string | null {
  const over = visitIsOver(latest);
  if (over) return over;
  const uid = assignee ? assignee.uid : job.atananUid;
  if (latest.atananUid !== uid) {
    return `Bu iş bu arada ${latest.atananUid ? 'başkasına verildi' : 'ustadan alındı'}; geri alınmadı.`;
  }
  if (latest.zaman.getTime() !== start.getTime()) {
    return `Bu işin günü bu arada ${formatDayMonthTime(latest.zaman)} oldu; geri alınmadı.`;
  }
  return begunMeanwhile({ ...job, ...course }, latest);
}

/** What else a technician would have on the day of the job, and what stands in its way. */
export const loadBeside = (job: AppointmentRecord, uid: string, start: Date, jobs: Jobs) =>
  findScheduleConflict(
    jobs.filter((one) => one.id !== job.id),
    uid,
    { start, minutes: plannedMinutes(job.sure) },
  );

/** The job's own hour if that still lies ahead today, else the next full hour. */
export function moveToTodayTime(planned: Date, now: Date): Date {
  const { hour, minute } = clockOf(planned);
  const sameHour = atTime(now, hour, minute);
  if (sameHour > now) return sameHour;
  const nextHour = atTime(now, clockOf(now).hour + 1);
  return isSameDay(nextHour, now) ? nextHour : sameHour;
}

const customerOf = (job: AppointmentRecord) => job.musteriAd || 'İş';

/** What else he has at that hour, and what the customer was promised. */
function conflictSuffix(job: AppointmentRecord, uid: string | null, start: Date, jobs: Jobs): string {
  const clash = uid ? loadBeside(job, uid, start, jobs).clash : undefined;
  const isMoved = start.getTime() !== job.zaman.getTime();
  const promised = isMoved && isAppointmentOverdue(job, start) && job.sozZamani;
  return [
    clash && `. Aynı saatte başka işi var: ${formatTimeHm(clash.zaman)} ${clash.musteriAd || 'iş'}`,
    promised && `. Müşteriye ${formatTimeOfDay(promised, start)} sözü verilmişti.`,
  ]
    .filter(Boolean)
    .join('');
}

/** Nothing when he has it already. */
export function giveJob(job: AppointmentRecord, assignee: Assignee, jobs: Jobs): PlanStep | undefined {
  if (job.atananUid === assignee.uid) return undefined;
  const message = assignee.uid
    ? `İş verildi: ${customerOf(job)} → ${assignee.name}${conflictSuffix(job, assignee.uid, job.zaman, jobs)}`
    : `Ustadan alındı: ${customerOf(job)}`;
  return { change: changeOf(job, { assignee }), message };
}

/** Dropped on somebody's row at an hour; beside the hours only the person changes. */
export function dropJob(
  job: AppointmentRecord,
  assignee: Assignee,
  start: Date | undefined,
  { jobs, now }: { jobs: Jobs; now: Date },
): PlanStep | undefined {
  if (!start || start.getTime() === job.zaman.getTime()) return giveJob(job, assignee, jobs);
  const isReassigned = job.atananUid !== assignee.uid;
  const time = formatTimeHm(start);
  const when = isSameDay(start, job.zaman) ? time : `${formatDayRelative(start, now)} ${time}`;
  return {
    change: changeOf(job, isReassigned ? { start, assignee } : { start }),
    message: `${chartDropMessage(job, assignee, isReassigned)} · ${when}${conflictSuffix(job, assignee.uid, start, jobs)}`,
  };
}

function chartDropMessage(job: AppointmentRecord, { uid, name }: Assignee, isReassigned: boolean): string {
  if (!isReassigned) return `Saati değişti: ${customerOf(job)}`;
  return uid ? `İş verildi: ${customerOf(job)} → ${name}` : `Ustadan alındı: ${customerOf(job)}`;
}

/** Work left over from an earlier day, with another technician if one is given. */
export function moveAppointmentToToday(
  job: AppointmentRecord,
  { jobs, now }: { jobs: Jobs; now: Date },
  assignee?: Assignee,
): PlanStep {
  const start = moveToTodayTime(job.zaman, now);
  const whose = assignee ? ` → ${assignee.name}` : '';
  const clash = conflictSuffix(job, assignee ? assignee.uid : job.atananUid, start, jobs);
  return {
    change: changeOf(job, assignee ? { start, assignee } : { start }),
    message: `Bugüne alındı: ${customerOf(job)}${whose} · ${formatTimeHm(start)}${clash}`,
  };
}
