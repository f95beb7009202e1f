import { addDays, startOfDay } from '#/kit/text/calendar';
import { formatDayMonth } from '#/kit/text/dates';
import type { AppointmentRecord } from '#/model/appointment';
import {
  appointmentStateLabel,
  countsAsWork,
  isAppointmentClosed,
  isAppointmentOpen,
  overdueAppointmentLabel,
} from '#/model/appointmentState';
import type { QuoteRecord } from '#/model/quote';
import { type Actor, isSalesRepresentative, type UserRecord } from '#/model/user';

export interface AppointmentMark {
  tone: 'hata' | ReturnType<typeof appointmentTone>;
  text: string;
}

export function appointmentTone(one: AppointmentRecord) {
  if (one.durum === 'iptal') return 'sonuk';
  if (one.durum === 'bekliyor') return 'bilgi';
  return one.durum === 'tamam' && isAppointmentClosed(one) ? 'tamam' : 'uyari';
}

/** A sales representative has no other appointments. */
export const isMeetingFor = ({ tur }: Pick<AppointmentRecord, 'tur'>, business: UserRecord) =>
  tur === 'gorusme' || isSalesRepresentative(business);

/**
 * He was there, or his hour has come, and what became of the meeting, or the quote after it, isn't written. Some never
 * write it: after a week it is let go.
 */
export const isMeetingToFinish = (one: AppointmentRecord, { person, business }: Actor, now: Date) =>
  isMeetingFor(one, business) &&
  isAppointmentOpen(one) &&
  (one.atananUid === person.id || isSalesRepresentative(business)) &&
  (one.durum === 'basladi' || one.zaman <= now) &&
  one.zaman >= addDays(now, -7);

/** What may have become of a meeting's quote: the session's lists. */
export interface SalesProgress {
  salesAwaitingAppointment: readonly QuoteRecord[];
  openAppointments: readonly AppointmentRecord[] | undefined;
}

/** "Satış oldu · iş 5 Mart" */
export function meetingOutcomeText(meeting: AppointmentRecord, progress?: SalesProgress): string {
  const quoteId = meeting.verilenTeklifId;
  if (quoteId && progress) {
    if (progress.salesAwaitingAppointment.some((one) => one.id === quoteId)) {
      return 'Satış oldu · iş günü bekliyor';
    }
    const work = progress.openAppointments?.find((one) => one.teklifId === quoteId && countsAsWork(one));
    if (work) return `Satış oldu · iş ${formatDayMonth(work.zaman)}`;
  }
  switch (meeting.durum) {
    case 'iptal':
      return 'İptal';
    case 'tamam':
      return quoteId ? 'Teklif verildi' : 'Teklif verilmeden kapandı';
    case 'basladi':
      return quoteId ? 'Teklif verildi' : 'Görüşüldü · teklif bekliyor';
    default:
      return 'Bekliyor';
  }
}

/** Who works alone is told in a word. */
function meetingWord({ durum, verilenTeklifId }: AppointmentRecord): string {
  if (durum === 'basladi') return 'Görüşüldü';
  if (durum === 'iptal') return 'İptal';
  if (durum !== 'tamam') return 'Görüşülecek';
  return verilenTeklifId ? 'Teklif verildi' : 'Kapandı';
}

/** How far a meeting is. */
export function meetingMark(
  meeting: AppointmentRecord,
  business: UserRecord,
  progress?: SalesProgress,
): AppointmentMark {
  const saysMore = business.isletme && meeting.tur === 'gorusme' && progress;
  return {
    tone: meeting.durum === 'tamam' ? 'tamam' : 'uyari',
    text: saysMore ? meetingOutcomeText(meeting, progress) : meetingWord(meeting),
  };
}

interface Around {
  today: Date;
  business: UserRecord;
  progress?: SalesProgress;
}

/** The mark at the end of an appointment's row; none on what simply lies ahead. */
export function appointmentRowBadge(
  one: AppointmentRecord,
  { today, business, progress }: Around,
): AppointmentMark | null {
  if (one.durum === 'iptal') return { tone: 'hata', text: 'İptal' };
  if (isMeetingFor(one, business)) {
    if (one.durum !== 'bekliyor') return meetingMark(one, business, progress);
    return one.zaman < startOfDay(today) ? { tone: 'uyari', text: 'Sonucu yazılmadı' } : null;
  }
  if (isAppointmentOpen(one) && one.zaman < startOfDay(today)) {
    return overdueAppointmentLabel(one, business.isletme);
  }
  return one.durum === 'bekliyor' ? null : { tone: appointmentTone(one), text: appointmentStateLabel(one) };
}

/** `appointmentRowBadge` where something has to be said of each. */
export const appointmentMark = (one: AppointmentRecord, around: Around): AppointmentMark =>
  appointmentRowBadge(one, around) ?? { tone: appointmentTone(one), text: appointmentStateLabel(one) };
