import { atTime, startOfDay } from '#/kit/text/calendar';
import { groupedBy } from '#/kit/text/order';
import { isHeldForApproval, isQuoteDraftOrSent, type QuoteRecord, quoteNumberLabel } from '#/model/quote';
import type { PlannedNotification } from '#/platform/notifications';

const firstId = 600;
const mostDays = 20;
export const quoteReminderIds = Array.from({ length: mostDays }, (_, day) => firstId + day);

/** On the day on which a customer was to decide, whoever follows his quote up is told at ten. */
export function quoteReminders(quotes: readonly QuoteRecord[], now: Date): PlannedNotification[] {
  const undecided = quotes.filter(
    (quote) =>
      quote.kararTarihi && isQuoteDraftOrSent(quote) && !isHeldForApproval(quote) && !quote.musteriOnay,
  );
  return [...groupedBy(undecided, ({ kararTarihi }) => startOfDay(kararTarihi!).getTime())]
    .map(([day, due]) => ({ at: atTime(new Date(day), 10), due }))
    .filter(({ at }) => at > now)
    .sort((a, b) => a.at.getTime() - b.at.getTime())
    .slice(0, mostDays)
    .map(({ at, due }, index) => ({
      id: firstId + index,
      channel: 'gunluk',
      payload: 'bugun',
      at,
      title:
        due.length === 1 ? `Teklif dönüşü: ${due[0]!.musteriAd}` : `${due.length} teklifin dönüş günü bugün`,
      body: due
        .slice(0, 3)
        .map((quote) => `${quote.musteriAd} · ${quoteNumberLabel(quote)}`)
        .join(' · '),
    }));
}
