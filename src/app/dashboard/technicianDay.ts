import { isLateToStart } from '#/jobs/lateness';
import type { StatusTone } from '#/kit/statusTone';
import { formatTimeHm, formatTimeOfDay } from '#/kit/text/dates';
import type { AppointmentRecord } from '#/model/appointment';
import { isAppointmentOverrunning, latestUnderway } from '#/model/appointmentState';

export const isLateOrOverrunning = (job: AppointmentRecord, now: Date) =>
  isLateToStart(job, now) || isAppointmentOverrunning(job, now);

const tones = {
  'Süresini aştı': 'hata',
  Gecikti: 'hata',
  İşte: 'uyari',
  Yolda: 'bilgi',
  Bitti: 'tamam',
  Boşta: 'sonuk',
} as const satisfies Record<string, StatusTone>;

/** How a technician's day stands at this moment. His jobs come in the order of their time. */
export function technicianDayStatus(jobs: readonly AppointmentRecord[], now: Date) {
  const current = latestUnderway(jobs);
  const next = jobs.find(({ durum }) => durum === 'bekliyor');
  const [label, detail] = stateOf(jobs, current, next, now);
  return {
    label,
    detail,
    tone: tones[label],
    /** What he is on, else what comes next. */
    job: current ?? next,
    finished: jobs.filter(({ durum }) => durum === 'tamam').length,
    isInField: label === 'İşte' || label === 'Yolda' || label === 'Süresini aştı',
  };
}

function stateOf(
  jobs: readonly AppointmentRecord[],
  current: AppointmentRecord | undefined,
  next: AppointmentRecord | undefined,
  now: Date,
): [keyof typeof tones, string] {
  if (current?.durum === 'basladi') {
    const since = `başladı ${formatTimeOfDay(current.baslama ?? current.zaman, now)}`;
    return [isAppointmentOverrunning(current, now) ? 'Süresini aştı' : 'İşte', since];
  }
  if (current) return ['Yolda', `çıktı ${formatTimeOfDay(current.yolaCikis ?? current.zaman, now)}`];
  if (next && isLateToStart(next, now)) return ['Gecikti', `saati ${formatTimeHm(next.zaman)} idi`];
  if (next) return ['Boşta', `sıradaki ${formatTimeHm(next.zaman)}`];
  return jobs.length > 0 ? ['Bitti', 'günün işleri bitti'] : ['Boşta', 'bugün iş yok'];
}
