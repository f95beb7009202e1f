import { formatDayMonthWeekday, formatTimeHm } from '#/kit/text/dates';
import type { AppointmentRecord } from '#/model/appointment';
import { contractIdFromVisitId } from '#/model/contract';

type Cancelled = Pick<AppointmentRecord, 'id' | 'musteriAd' | 'zaman' | 'malzemeTalepId'>;

/** Which visit is meant, and what goes with it. */
export function cancelledAppointmentText({ id, musteriAd, zaman, malzemeTalepId }: Cancelled): string {
  const lines = [`${musteriAd.trim() || 'Müşteri'}, ${formatDayMonthWeekday(zaman)} ${formatTimeHm(zaman)}.`];
  if (malzemeTalepId) lines.push('Depoya giden malzeme listesi de kapanır.');
  lines.push(
    contractIdFromVisitId(id)
      ? 'Sözleşmenin bu ziyareti atlanır; başka güne alınacaksa iptal etme, gününü değiştir.'
      : 'Başka güne alınacaksa iptal etme, gününü değiştir.',
  );
  lines.push('Randevu listede soluk kalır; "Geri al" ile yeniden açılır.');
  return lines.join('\n');
}
