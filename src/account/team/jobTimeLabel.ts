import { daysBetween } from '#/kit/text/calendar';
import { formatDate, formatTimeHm } from '#/kit/text/dates';
import type { AppointmentRecord } from '#/model/appointment';
import { isUnderway } from '#/model/appointmentState';

/** "Şu an", "Bugün 09:00", "Per 5 · 09:00", "5 Mar · 09:00" */
export function jobTimeLabel(job: Pick<AppointmentRecord, 'durum' | 'zaman'>, now: Date): string {
  if (isUnderway(job)) return 'Şu an';
  const days = daysBetween(job.zaman, now);
  const time = formatTimeHm(job.zaman);
  if (days === 0) return `Bugün ${time}`;
  if (days === 1) return `Yarın ${time}`;
  return `${formatDate(job.zaman, days >= 2 && days <= 6 ? 'EEE d' : 'd MMM')} · ${time}`;
}
