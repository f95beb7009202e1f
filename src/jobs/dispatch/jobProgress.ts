import { isLateToStart } from '#/jobs/lateness';
import type { StatusTone } from '#/kit/statusTone';
import type { AppointmentRecord } from '#/model/appointment';
import { isAppointmentOverrunning } from '#/model/appointmentState';

const looks = {
  Bitti: 'tamam',
  'Süresi aştı': 'hata',
  İşte: 'uyari',
  Yolda: 'bilgi',
  Gecikti: 'hata',
  Planlı: 'sonuk',
} as const satisfies Record<string, StatusTone>;

/** How a job of today stands, in a word. */
export function jobProgress(job: AppointmentRecord, now: Date) {
  const text = progressWord(job, now);
  return { text, tone: looks[text] };
}

function progressWord(job: AppointmentRecord, now: Date): keyof typeof looks {
  if (job.durum === 'tamam') return 'Bitti';
  if (isAppointmentOverrunning(job, now)) return 'Süresi aştı';
  if (job.durum === 'basladi') return 'İşte';
  if (job.durum === 'yolda') return 'Yolda';
  return isLateToStart(job, now) ? 'Gecikti' : 'Planlı';
}
