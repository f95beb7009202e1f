import { addDays, isSameDay } from '#/kit/text/calendar';
import { formatDate } from '#/kit/text/dates';
import { sumOf } from '#/kit/text/numbers';
import type { AppointmentRecord } from '#/model/appointment';
import { isMeetingFor } from '#/model/appointmentMarks';
import { isAppointmentOpen } from '#/model/appointmentState';
import { isQuoteDraftOrSent, type QuoteRecord, quoteNetTotal } from '#/model/quote';
import { quoteOpenBalance } from '#/model/quoteBalance';
import { type QuoteViewer, quotesDueForDecision } from '#/model/quoteLists';
import type { UserRecord } from '#/model/user';

const hour = 3_600_000;

/** A salesperson's quotes: what is open, whom to ask today, and what is still to be paid. */
export function salesQuotes(quotes: readonly QuoteRecord[], viewer: QuoteViewer, now: Date) {
  const open = quotes.filter(isQuoteDraftOrSent);
  const unpaid = quotes.filter((quote) => quoteOpenBalance(quote) > 0);
  return {
    openCount: open.length,
    openTotal: sumOf(open, quoteNetTotal),
    toAsk: quotesDueForDecision(quotes, viewer, now),
    unpaid,
    unpaidTotal: sumOf(unpaid, quoteOpenBalance),
  };
}

/** His appointments: today's meetings, what happens at his customers today, and the coming eight days. */
export function salesVisits(appointments: readonly AppointmentRecord[], business: UserRecord, now: Date) {
  const planned = appointments.filter((one) => one.durum !== 'iptal');
  const today = planned.filter((one) => isSameDay(one.zaman, now));
  const end = new Date(now.getTime() + 8 * 24 * hour);
  return {
    meetings: today.filter((one) => isMeetingFor(one, business)),
    jobs: today.filter((one) => !isMeetingFor(one, business)),
    upcoming: planned.filter(
      (one) => isAppointmentOpen(one) && one.zaman > addDays(now, 1) && one.zaman < end,
    ),
  };
}

/** "Çarşamba, 30 Aralık · Bugün 2 görüşmen var" */
export function salesRepDaySubtitle(now: Date, meetings: number | undefined): string {
  const day = formatDate(now, 'EEEE, d MMMM');
  if (meetings === undefined) return day;
  return `${day} · ${meetings > 0 ? `Bugün ${meetings} görüşmen var` : 'Bugün görüşmen yok'}`;
}
