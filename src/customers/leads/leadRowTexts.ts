import { formatDayMonth, formatDayRelative, formatTimeHm } from '#/kit/text/dates';
import { formatPhoneTr } from '#/kit/text/phones';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { hasUpcomingMeeting, type LeadRecord, leadDisplayName, leadStates } from '#/model/lead';

/** "Yarın · 31 Aralık Perşembe · 14:30" */
export const meetingTimeText = (meeting: Date, now: Date) =>
  `${formatDayRelative(meeting, now)} · ${formatTimeHm(meeting)}`;

const toneOf = { aranacak: 'bilgi', olumlu: 'tamam', musteri: 'tamam', olumsuz: 'sonuk' } as const;

export function leadRowTexts(lead: LeadRecord, now: Date) {
  const { durum, istek, meslek, notlar, randevu, tel } = lead;
  const [newest] = notlar;
  return {
    name: leadDisplayName(lead) || 'İsimsiz',
    detail: joinNonBlankWithDot([meslek, formatPhoneTr(tel)]),
    state: { text: leadStates.find(({ key }) => key === durum)!.label, tone: toneOf[durum] },
    meeting: randevu && hasUpcomingMeeting(lead, now) && `Görüşme: ${meetingTimeText(randevu, now)}`,
    wish: istek && `İsteği: ${istek}`,
    note: newest && `${formatDayMonth(newest.tarih)}: ${newest.yazi}`,
  };
}
