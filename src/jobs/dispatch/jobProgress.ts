import { isLateToStart } from '#/jobs/lateness';
import type { StatusTone } from '#/kit/statusTone';
import type { AppointmentRecord } from '#/model/appointment';
import { isAppointmentOverrunning } from '#/model/appointmentState';

const chartStatusTone = {
  Bitti: 'tamam',
  'Süresini aştı': 'hata',
  İşte: 'uyari',
  Yolda: 'bilgi',
  Gecikti: 'hata',
  Planlı: 'sonuk',
} as const satisfies Record<string, StatusTone>;

/** How a job of today stands, in a word. */
export function jobProgress(job: AppointmentRecord, now: Date) {
  const text = chartStatusLabel(job, now);
  return { text, tone: chartStatusTone[text] };
}

function chartStatusLabel(job: AppointmentRecord, now: Date): keyof typeof chartStatusTone {
  if (job.durum === 'tamam') return 'Bitti';
  if (isAppointmentOverrunning(job, now)) return 'Süresini aştı';
  if (job.durum === 'basladi') return 'İşte';
  if (job.durum === 'yolda') return 'Yolda';
  return isLateToStart(job, now) ? 'Gecikti' : 'Planlı';
}
