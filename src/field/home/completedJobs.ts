import { startOfDay, startOfMonth, startOfWeek } from '#/kit/text/calendar';
import { compareDates } from '#/kit/text/order';
import type { AppointmentRecord } from '#/model/appointment';

/** Older jobs don't say when they were closed. */
export const finishedAt = (job: AppointmentRecord) => job.kapanis ?? job.zaman;

/** Latest first. */
export const completedJobs = (jobs: readonly AppointmentRecord[]) =>
  jobs.filter(({ durum }) => durum === 'tamam').sort((a, b) => compareDates(finishedAt(b), finishedAt(a)));

export function completedFigures(completed: readonly AppointmentRecord[] | undefined, now: Date) {
  const since = (start: Date) => completed?.filter((job) => finishedAt(job) >= start).length;
  return [
    { label: 'Bugün', value: since(startOfDay(now)) },
    { label: 'Bu hafta', value: since(startOfWeek(now)) },
    { label: 'Bu ay', value: since(startOfMonth(now)) },
    { label: '60 gün', value: completed?.length },
  ];
}
