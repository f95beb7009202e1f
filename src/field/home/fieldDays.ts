import { daysBetween, isSameDay, startOfDay } from '#/kit/text/calendar';
import type { AppointmentRecord } from '#/model/appointment';
import {
  compareAppointmentsByTime,
  isAppointmentOpen,
  isUnderway,
  latestUnderway,
} from '#/model/appointmentState';

type Job = AppointmentRecord;

export interface FieldDays {
  /** Left from earlier days and not begun, or sent back by the final check. */
  overdue: Job[];
  days: { day: Date; jobs: Job[] }[];
  /** What the technician is at, or goes to next. */
  current: Job | undefined;
  figures: FieldFigures;
}

interface FieldFigures {
  /** With what is left from earlier days. */
  today: number;
  doneToday: number;
  earlier: number;
  isLeftFromYesterday: boolean;
  later: number;
}

/** Sorts a technician's jobs into his days; `jobs` come earliest first. */
export function fieldDays(jobs: readonly Job[], now: Date): FieldDays {
  const daysFromToday = (job: Job) => daysBetween(job.zaman, now);
  const shown = jobs.filter(
    (job) =>
      job.durum !== 'iptal' && (daysFromToday(job) >= 0 || isAppointmentOpen(job) || job.kontrol === 'eksik'),
  );
  const isOverdue = (job: Job) => daysFromToday(job) < 0 && !isUnderway(job);
  const planned = shown.filter((job) => !isOverdue(job));
  // What he has begun is today's, whatever day it was planned for.
  const isLater = (job: Job) => daysFromToday(job) > 0 && !isUnderway(job);
  const today = planned.filter((job) => !isLater(job));
  const later = planned.filter(isLater);
  const waits = ({ durum }: Job) => durum === 'bekliyor';
  const current = latestUnderway(today) ?? today.find(waits) ?? later.find(waits);

  const days: FieldDays['days'] = [];
  if (today.length) days.push({ day: startOfDay(now), jobs: inOrderOfWork(today, current) });
  for (const job of later) {
    const last = days.at(-1);
    if (last && isSameDay(last.day, job.zaman)) last.jobs.push(job);
    else days.push({ day: startOfDay(job.zaman), jobs: [job] });
  }
  return {
    overdue: shown.filter(isOverdue).sort(compareAppointmentsByTime),
    days,
    current,
    figures: figuresOf(shown, daysFromToday, later.length),
  };
}

function inOrderOfWork(today: Job[], current: Job | undefined): Job[] {
  const rank = (job: Job) => (job === current ? 0 : job.durum === 'tamam' ? 2 : 1);
  return [...today].sort((a, b) => rank(a) - rank(b));
}

function figuresOf(jobs: Job[], daysFromToday: (job: Job) => number, later: number): FieldFigures {
  const earlier = jobs.filter((job) => daysFromToday(job) < 0);
  return {
    today: jobs.length - later,
    doneToday: jobs.filter((job) => daysFromToday(job) === 0 && job.durum === 'tamam').length,
    earlier: earlier.length,
    isLeftFromYesterday: earlier.length > 0 && earlier.every((job) => daysFromToday(job) === -1),
    later,
  };
}

/** "Bugün 6 işin var, 2 tanesi dünden kaldı, 1 tanesi bitti." */
export function fieldDaySentence({ today, earlier, isLeftFromYesterday, doneToday }: FieldFigures): string {
  if (today === 0) return 'Bugün işin yok.';
  const parts = [`Bugün ${today} işin var`];
  if (earlier) parts.push(`${earlier} tanesi ${isLeftFromYesterday ? 'dünden' : 'önceki günlerden'} kaldı`);
  if (doneToday) parts.push(`${doneToday} tanesi bitti`);
  return `${parts.join(', ')}.`;
}
