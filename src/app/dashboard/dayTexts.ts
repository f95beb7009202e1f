import { isLateOrOverrunning } from '#/app/dashboard/technicianDay';
import type { StatusTone } from '#/kit/statusTone';
import { numberWithPossessive } from '#/kit/text/numberWithGenitiveSuffix';
import type { AppointmentRecord } from '#/model/appointment';
import { isAppointmentOverrunning } from '#/model/appointmentState';

/** "6 usta · 2'si sahada" */
export function technicianCountLine(count: number, inField: number): string {
  if (inField < 1) return `${count} usta · sahada kimse yok`;
  return `${count} usta · ${inField < count ? `${numberWithPossessive(inField)} sahada` : 'hepsi sahada'}`;
}

/** Work that nobody has matters more than that it is late. */
export function todayJobState(
  job: AppointmentRecord,
  isUnassigned: boolean,
  now: Date,
): { label: string; tone: StatusTone } {
  if (job.durum === 'tamam') return { label: 'Bitti', tone: 'tamam' };
  if (isAppointmentOverrunning(job, now)) return { label: 'Süresini aştı', tone: 'hata' };
  if (job.durum === 'basladi') return { label: 'İşte', tone: 'uyari' };
  if (job.durum === 'yolda') return { label: 'Yolda', tone: 'bilgi' };
  if (isUnassigned) return { label: 'Atanmadı', tone: 'uyari' };
  return isLateOrOverrunning(job, now)
    ? { label: 'Gecikti', tone: 'hata' }
    : { label: 'Planlı', tone: 'sonuk' };
}
