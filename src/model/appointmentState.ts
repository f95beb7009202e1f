import { daysBetween } from '#/kit/text/calendar';
import { formatDayMonthTime } from '#/kit/text/dates';
import { compareDates, sortedByDate } from '#/kit/text/order';
import type { AppointmentRecord } from '#/model/appointment';

const minute = 60_000;
const hour = 60 * minute;

export const compareAppointmentsByTime = (a: { zaman: Date }, b: { zaman: Date }) =>
  compareDates(a.zaman, b.zaman);

/** To ask the database for open ones. */
export const openAppointmentStates: readonly string[] = ['bekliyor', 'yolda', 'basladi'];
export const isAppointmentOpen = ({ durum }: Pick<AppointmentRecord, 'durum'>) =>
  openAppointmentStates.includes(durum);
/** Why a step of open work comes too late, for whoever had its page or a question standing open. */
export function visitIsOver({ durum, tur }: Pick<AppointmentRecord, 'durum' | 'tur'>): string | null {
  const what = tur === 'gorusme' ? 'Bu görüşme' : 'Bu randevu';
  if (durum === 'iptal') return `${what} bu arada iptal edildi.`;
  return durum === 'tamam' ? `${what} bu arada tamamlandı.` : null;
}
export const isUnderway = ({ durum }: Pick<AppointmentRecord, 'durum'>) =>
  durum === 'yolda' || durum === 'basladi';
/**
 * What one person is at, of his own visits. Where the customer didn't open, he left the visit as it stood and went on
 * to the next.
 */
export const latestUnderway = (visits: readonly AppointmentRecord[]) =>
  sortedByDate(visits.filter(isUnderway), ({ baslama, yolaCikis }) => baslama ?? yolaCikis).at(-1);
/** What is left of it is its quote. */
export const isHeldMeeting = ({ tur, durum }: Pick<AppointmentRecord, 'tur' | 'durum'>) =>
  tur === 'gorusme' && durum === 'basladi';
/** A technician on his way keeps the job: whoever gives it to another didn't know that. */
export function begunMeanwhile(
  seen: Pick<AppointmentRecord, 'durum'>,
  latest: Pick<AppointmentRecord, 'durum' | 'tur'>,
): string | null {
  if (latest.durum === seen.durum || !isUnderway(latest)) return null;
  if (latest.tur === 'gorusme') return 'Bu görüşme bu arada başladı.';
  return `Usta bu arada ${latest.durum === 'yolda' ? 'yola çıktı' : 'işe başladı'}; iş onda kaldı.`;
}
/**
 * Day, hour and person are one decision. Whoever made it for the visit as he first saw it hears what has become of
 * that since; what he left as it is stops nobody.
 */
export function replannedMeanwhile(
  seen: AppointmentRecord,
  latest: AppointmentRecord,
  chosen: { start: Date; assigneeUid: string | null },
): string | null {
  const moves = latest.zaman.getTime() !== chosen.start.getTime();
  const gives = latest.atananUid !== chosen.assigneeUid;
  if (!moves && !gives) return null;
  const news = [
    begunMeanwhile(seen, latest),
    moves &&
      latest.zaman.getTime() !== seen.zaman.getTime() &&
      `Bu randevunun günü bu arada ${formatDayMonthTime(latest.zaman)} oldu.`,
    gives &&
      latest.atananUid !== seen.atananUid &&
      `Bu iş bu arada ${latest.atananUid ? `başkasına verildi: ${latest.atananAd}` : 'ustadan alındı'}.`,
  ].filter((one) => typeof one === 'string');
  return news.length > 0 ? `${news.join(' ')} Yine de değiştireceksen yeniden kaydet.` : null;
}
/** The office has nothing more to do with it. */
export const isAppointmentClosed = (one: Pick<AppointmentRecord, 'kapanis' | 'kontrol'>) =>
  one.kapanis !== null || one.kontrol === 'tamam';

/** What the final check found missing and nobody has mended yet: for who asks when somebody comes to finish his work. */
export const stillMissing = ({ kontrol, eksikler }: Pick<AppointmentRecord, 'kontrol' | 'eksikler'>) =>
  kontrol === 'eksik' ? eksikler.flatMap((item) => (item.kapandi ? [] : item.metin)) : [];

export const isUrgent = (one: AppointmentRecord) => one.oncelik === 'acil';
export const isOpenUrgentAppointment = (one: AppointmentRecord) => isUrgent(one) && isAppointmentOpen(one);

const awaitsPromisedStart = (one: AppointmentRecord) => isAppointmentOpen(one) && one.baslama === null;

export const isSurveyAppointment = ({ tur }: Pick<AppointmentRecord, 'tur'>) => tur === 'kesif';
/** Sales meetings stand in the calendar, but are no work. */
export const countsAsWork = ({ tur, durum }: Pick<AppointmentRecord, 'tur' | 'durum'>) =>
  durum !== 'iptal' && tur !== 'gorusme';

/** Since when somebody is at this work, or on his way to it. */
export const underwaySince = (
  one: Pick<AppointmentRecord, 'tur' | 'durum' | 'baslama' | 'yolaCikis'>,
): Date | null => (countsAsWork(one) && isUnderway(one) ? (one.baslama ?? one.yolaCikis) : null);

/** Since when somebody is at it. Work left open and moved to another day goes on at its new hour. */
export const runsSince = ({ baslama, zaman }: Pick<AppointmentRecord, 'baslama' | 'zaman'>) =>
  baslama && daysBetween(zaman, baslama) <= 0 ? baslama : zaman;

/** Work that takes longer than planned; without a planned time it never does. */
export const isAppointmentOverrunning = (one: AppointmentRecord, now: Date) =>
  one.durum === 'basladi' && one.sure > 0 && now.getTime() > runsSince(one).getTime() + one.sure * minute;

/** The promised time is at most an hour away. */
export function isStartingWithinHour(one: AppointmentRecord, now: Date): boolean {
  if (!one.sozZamani || !awaitsPromisedStart(one)) return false;
  const left = one.sozZamani.getTime() - now.getTime();
  return left >= 0 && left <= hour;
}

/** The promised time has passed and nobody has started. */
export const isAppointmentOverdue = (one: AppointmentRecord, now: Date) =>
  one.sozZamani !== null && awaitsPromisedStart(one) && now > one.sozZamani;

/** When something last happened on the visit. */
export function lastActivityTime(one: AppointmentRecord): Date {
  const traces = one.fotolar.map((photo) => photo.tarih);
  if (one.musteriImzaTarihi) traces.push(one.musteriImzaTarihi);
  return traces.sort(compareDates).at(-1) ?? one.kapanis ?? one.baslama ?? one.yolaCikis ?? one.zaman;
}

/** What is wrong with a visit whose time has passed. */
export function overdueAppointmentLabel(one: AppointmentRecord, unassignedMatters = false) {
  if (one.durum === 'yolda') return { tone: 'uyari', text: 'Yolda kaldı' } as const;
  if (one.durum === 'basladi') return { tone: 'uyari', text: 'İşte kaldı' } as const;
  if (one.durum !== 'bekliyor') return { tone: 'uyari', text: 'Kapatılmadı' } as const;
  return unassignedMatters && !one.atananUid
    ? ({ tone: 'uyari', text: 'Atanmadı' } as const)
    : ({ tone: 'hata', text: 'Başlanmadı' } as const);
}

const startedLabels = { kesif: 'Keşifte', gorusme: 'Görüşmede', is: 'İşte' } as const;
const checkLabels = { bekliyor: 'Kontrol bekliyor', eksik: 'Eksik var', tamam: 'Teslim edildi' } as const;

export function appointmentStateLabel(one: AppointmentRecord): string {
  switch (one.durum) {
    case 'bekliyor':
      return 'Bekliyor';
    case 'yolda':
      return 'Yolda';
    case 'basladi':
      return startedLabels[one.tur];
    case 'iptal':
      return 'İptal';
    case 'tamam':
      if (one.tur === 'kesif') return 'Keşif yapıldı';
      if (one.tur === 'gorusme') return 'Görüşüldü';
      if (one.kontrol) return checkLabels[one.kontrol];
      return one.kapanis ? 'Kapandı' : 'Kapatılmadı';
  }
}
