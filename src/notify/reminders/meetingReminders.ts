import { formatTimeHm } from '#/kit/text/dates';
import { compareDates } from '#/kit/text/order';
import { formatPhoneTr } from '#/kit/text/phones';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { type LeadRecord, leadDisplayName } from '#/model/lead';
import type { PlannedNotification } from '#/platform/notifications';

const firstId = 1000;
const mostMeetings = 30;
const halfAnHour = 30 * 60_000;
export const meetingReminderIds = Array.from({ length: mostMeetings }, (_, place) => firstId + place);

/** Half an hour before somebody is shown the application. */
export function meetingReminders(leads: readonly LeadRecord[], now: Date): PlannedNotification[] {
  return leads
    .flatMap((lead) => {
      if (!lead.randevu || lead.durum === 'olumsuz') return [];
      const at = new Date(lead.randevu.getTime() - halfAnHour);
      return at > now ? [{ lead, meeting: lead.randevu, at }] : [];
    })
    .sort((a, b) => compareDates(a.at, b.at))
    .slice(0, mostMeetings)
    .map(({ lead, meeting, at }, place) => ({
      id: firstId + place,
      channel: 'gorusme',
      payload: 'yonetim',
      at,
      title: `Görüşme ${formatTimeHm(meeting)}: ${leadDisplayName(lead) || 'İsimsiz'}`,
      body: joinNonBlankWithDot([lead.meslek, formatPhoneTr(lead.tel), lead.istek]),
    }));
}
