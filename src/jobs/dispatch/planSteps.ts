import type { Paths } from '#/data/repository';
import { findScheduleConflict, plannedMinutes } from '#/jobs/editor/appointmentTimes';
import { atTime, clockOf, isSameDay } from '#/kit/text/calendar';
import { formatDayMonthTime, formatDayRelative, formatTimeHm, formatTimeOfDay } from '#/kit/text/dates';
import type { AppointmentRecord } from '#/model/appointment';
import { begunMeanwhile, isAppointmentOverdue, visitIsOver } from '#/model/appointmentState';
import {
  type Assignee,
  appointmentStateFields,
  assignmentFields,
  requestAssignmentFields,
  waitingFields,
  waitsAgain,
} from '#/model/appointmentSteps';
import type { Write } from '#/model/writes';

/*
 * What the office does with a job on its plan: gives it to somebody, moves it, or both. Each step is worked out
 * here, with the words that tell of it; `takePlanStep` writes it and offers the way back.
 */

/** What isn't named stays. */
export interface PlanChange {
  start?: Date;
  assignee?: Assignee;
  /** Since when somebody is on his way there. Null for nobody: the job waits again. */
  setOut?: Date | null;
}
export interface PlanStep {
  change: PlanChange;
  message: string;
}

type Jobs = readonly AppointmentRecord[];

/** Technicians have no message of their own for this: the server tells them of the changed job. */
export function planChangeWrites(
  repository: Paths,
  job: AppointmentRecord,
  { start, assignee, setOut }: PlanChange,
  requestFollows: boolean,
): Write[] {
  const time = start && { zaman: start };
  const state = setOut ? appointmentStateFields('yolda', setOut) : setOut === null && waitingFields;
  const writes: Write[] = [
    {
      path: repository.path('randevular', job.id),
      update: { ...time, ...(assignee && assignmentFields(assignee)), ...state },
    },
  ];
  if (job.malzemeTalepId && requestFollows) {
    writes.push({
      path: repository.path('malzemeTalepleri', job.malzemeTalepId),
      update: { ...time, ...(assignee && requestAssignmentFields(assignee)) },
    });
  }
  return writes;
}

/** Whoever had set out for it yesterday, or before it went to a colleague, isn't on his way any more. */
function changeOf(job: AppointmentRecord, change: PlanChange): PlanChange {
  const { start = job.zaman, assignee } = change;
  const after = { zaman: start, atananUid: assignee ? assignee.uid : job.atananUid };
  return waitsAgain(job, after) ? { ...change, setOut: null } : change;
}

/** The same keys with what stood there. */
export const changeBack = (job: AppointmentRecord, { start, assignee, setOut }: PlanChange): PlanChange => ({
  ...(start && { start: job.zaman }),
  ...(assignee && { assignee: { uid: job.atananUid, name: job.atananAd } }),
  ...(setOut === null && { setOut: job.yolaCikis }),
});

/**
 * Why a step isn't taken back: the job's hour, person or state is no longer what the step left, and "Geri al" would
 * write over what others have done since.
 */
export function movedSinceStep(
  job: AppointmentRecord,
  { start = job.zaman, assignee, setOut }: PlanChange,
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
  return begunMeanwhile(setOut === null ? { durum: 'bekliyor' } : job, latest);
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
