import type { StatusTone } from '#/kit/statusTone';
import { isSameDay } from '#/kit/text/calendar';
import { formatDayRelative } from '#/kit/text/dates';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { toLowerCaseTr, toUpperTr } from '#/kit/text/turkish';
import type { AppointmentRecord } from '#/model/appointment';
import { isSurveyAppointment, overdueAppointmentLabel } from '#/model/appointmentState';
import { contractCovers } from '#/model/contract';
import { customerWrote } from '#/model/customerLink';
import type { MaterialRequestRecord } from '#/model/materialRequest';
import { countReadyRequestItems } from '#/model/materialRequestState';

type Job = AppointmentRecord;
interface Mark {
  text: string;
  tone: StatusTone;
}

const missingCount = (job: Job): Mark => ({
  text: `${job.eksikler.filter((item) => !item.kapandi).length} eksik var`,
  tone: 'uyari',
});

/** How far the job is, in the technician's own words. */
export function fieldJobState(job: Job): Mark {
  const isSurvey = isSurveyAppointment(job);
  switch (job.durum) {
    case 'yolda':
      return { text: 'Yoldasın', tone: 'bilgi' };
    case 'basladi':
      return { text: isSurvey ? 'Keşiftesin' : 'İştesin', tone: 'uyari' };
    case 'tamam':
      if (job.kontrol === 'eksik') return missingCount(job);
      if (job.kontrol === 'bekliyor') return { text: 'Kontrol bekliyor', tone: 'bilgi' };
      if (job.kontrol === 'tamam') return { text: 'Teslim edildi', tone: 'tamam' };
      return { text: isSurvey ? 'Keşif yapıldı' : 'Bitti', tone: 'tamam' };
    default:
      return { text: 'Bekliyor', tone: 'sonuk' };
  }
}

/** What is still wrong with a job of an earlier day. */
export const overdueMark = (job: Job): Mark =>
  job.durum === 'tamam' && job.kontrol === 'eksik' ? missingCount(job) : overdueAppointmentLabel(job, true);

/** Stands above the card of the job that the technician is at, or goes to next. */
export function currentJobLabel(job: Job, now: Date): string {
  if (job.durum !== 'bekliyor') return 'ŞU ANKİ İŞİN';
  if (isSameDay(job.zaman, now)) return 'SIRADAKİ İŞİN';
  return `SIRADAKİ İŞİN · ${toUpperTr(formatDayRelative(job.zaman, now))}`;
}

/** What is to be done, on which device. */
export function workLine(job: Job): string {
  const saysSurvey = toLowerCaseTr(job.aciklama).includes('keşif');
  const kind = isSurveyAppointment(job) && !saysSurvey ? 'Keşif' : '';
  return joinNonBlankWithDot([kind, job.aciklama.trim(), job.cihazBaslik]);
}

/** What the customer wrote himself says so, as does what his contract covers. */
export const surveyNoteText = ({ kesifNotu }: Job) =>
  [customerWrote, contractCovers].some((start) => kesifNotu.startsWith(start))
    ? kesifNotu
    : `Keşif notu: ${kesifNotu}`;

/** Where the material that the depot prepares for this job is. */
export function listRequestStatus(request: MaterialRequestRecord): Mark {
  const { durum, ustaOnay, kalemler } = request;
  const isWithDepot = durum === 'bekliyor' || durum === 'hazir';
  const tone = durum === 'teslim' ? 'tamam' : durum === 'hazir' ? 'bilgi' : 'uyari';
  if (durum === 'iptal' || (request.randevuIptal && isWithDepot)) return { text: 'İş iptal edildi', tone };
  if (durum === 'hazir') return { text: 'Malzeme hazır, depodan teslim al', tone };
  if (durum === 'teslim') {
    const isDisputed = ustaOnay === 'duzeltme';
    return { text: isDisputed ? 'Düzeltme istedin · depo bakıyor' : 'Malzemeyi teslim aldın', tone };
  }
  return { text: `Depo hazırlıyor (${countReadyRequestItems(request)}/${kalemler.length})`, tone };
}
