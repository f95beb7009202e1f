import { formatDayMonthWeekday, formatTimeHm } from '#/kit/text/dates';
import type { AppointmentRecord } from '#/model/appointment';

type Cancelled = Pick<AppointmentRecord, 'musteriAd' | 'zaman' | 'malzemeTalepId'>;

/** Which visit is meant, and what goes with it. */
export function cancelledAppointmentText({ musteriAd, zaman, malzemeTalepId }: Cancelled): string {
  const lines = [`${musteriAd.trim() || 'Müşteri'}, ${formatDayMonthWeekday(zaman)} ${formatTimeHm(zaman)}.`];
  if (malzemeTalepId) lines.push('Depoya giden malzeme listesi de kapanır.');
  lines.push('Randevu listede soluk kalır; "Geri al" ile yeniden açılır.');
  return lines.join('\n');
}
