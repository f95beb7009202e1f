import { daysBetween } from '#/kit/text/calendar';
import { formatDayRelative } from '#/kit/text/dates';
import type { AppointmentRecord } from '#/model/appointment';
import type { MaterialRequestRecord } from '#/model/materialRequest';
import { isListRequest } from '#/model/materialRequestState';

interface Situation {
  /** Other jobs that the technician is at or on his way to. */
  others: readonly AppointmentRecord[];
  /** The material for this job. */
  requests: readonly MaterialRequestRecord[];
  now: Date;
}

/** What speaks against setting out now. Each is asked in turn. */
export function setOutQuestions(job: AppointmentRecord, { others, requests, now }: Situation) {
  const questions: { title: string; text: string; yes: string }[] = [];
  if (daysBetween(job.zaman, now) > 0) {
    questions.push({
      title: 'Bu iş bugünün değil',
      text: `${formatDayRelative(job.zaman, now)} için planlı. Bugün yola çıkılsın mı?`,
      yes: 'Yola çıktım',
    });
  }
  for (const { musteriAd, durum } of others) {
    questions.push({
      title: `${musteriAd || 'Başka bir iş'} işi açık`,
      text:
        durum === 'basladi'
          ? 'Önce onu bitir. Yine de bu işe yola çıkılsın mı?'
          : 'O işe yola çıkmıştın; bu işe çıkarsan o iş yeniden "Bekliyor" olur.',
      yes: 'Yine de çık',
    });
  }
  const list = requests.find(isListRequest);
  if (list && list.durum !== 'teslim') {
    questions.push({
      title: 'Malzeme teslim alınmadı',
      text:
        list.durum === 'hazir'
          ? 'Malzemen depoda hazır ama teslim alınmadı. Önce depodan al; yine de yola çıkılsın mı?'
          : 'Depo malzemeni henüz hazırlamadı. Yine de yola çıkılsın mı?',
      yes: 'Yine de çık',
    });
  }
  return questions;
}
