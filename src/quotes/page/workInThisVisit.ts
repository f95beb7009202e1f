import type { SessionState } from '#/account/SessionState';
import { appointmentAsOfNow } from '#/data/appointmentQueries';
import { asItStands } from '#/data/asItStands';
import { trackPendingWrite } from '#/data/pendingWrites';
import { quoteAsOfNow } from '#/data/quoteQueries';
import type { DataRepository, Paths } from '#/data/repository';
import { appointmentPage } from '#/jobs/pages';
import { ask } from '#/kit/dialogs/ask';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { pushScreen } from '#/kit/pages/pageStack';
import { formatTimeOfDay } from '#/kit/text/dates';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import type { AppointmentRecord } from '#/model/appointment';
import { visitIsOver } from '#/model/appointmentState';
import { contractIdFromVisitId } from '#/model/contract';
import { plannedQuoteFields, type QuoteRecord, quoteHasMoved, quoteNumberLabel } from '#/model/quote';
import type { Write } from '#/model/writes';

/**
 * Without a team, whoever writes a quote at the customer's often does the work at once: with a visit of its own the
 * first one would stay begun. Nothing is written for that one yet.
 */
export const visitAtCustomer = (
  { business, openAppointments }: Pick<SessionState, 'business' | 'openAppointments'>,
  customerId: string,
): AppointmentRecord | undefined =>
  business.value.isletme
    ? undefined
    : openAppointments.value?.find(
        ({ musteriId, durum, tur, teklifId, verilenTeklifId, isId }) =>
          musteriId === customerId &&
          durum === 'basladi' &&
          tur !== 'gorusme' &&
          !teklifId &&
          !verilenTeklifId &&
          !isId,
      );

export const askWhetherNow = ({ zaman, aciklama }: AppointmentRecord) =>
  ask({
    title: 'Şimdi mi yapılacak?',
    text: joinNonBlankWithDot([formatTimeOfDay(zaman, new Date()), aciklama]),
    answers: { 'Başka gün': 'later', 'Bu ziyarette': 'now' },
  });

/** The visit stays what it was made for: its fee is owed beside the quote, and its maintenance counts. */
export const thisVisitWrites = (repository: Paths, quote: QuoteRecord, visit: AppointmentRecord): Write[] => [
  {
    path: repository.path('randevular', visit.id),
    update: {
      verilenTeklifId: quote.id,
      // One by contract is for all devices of the contract: the quote's would count as maintained with them.
      ...(!visit.cihazId &&
        !contractIdFromVisitId(visit.id) && { cihazId: quote.cihazId, cihazBaslik: quote.cihazBaslik }),
    },
  },
  { path: repository.path('teklifler', quote.id), update: plannedQuoteFields(quote, visit.id) },
];

export async function workInThisVisit(
  repository: DataRepository,
  quote: QuoteRecord,
  { id }: AppointmentRecord,
): Promise<void> {
  const latestQuote = quoteAsOfNow(repository, quote.id);
  const visit = await asItStands(appointmentAsOfNow(repository, id), visitIsOver);
  if (!visit) return;
  const latest = await asItStands(latestQuote, (one) =>
    one.randevuId ? 'Bu işe bu arada gün verilmiş.' : quoteHasMoved(one, quote),
  );
  if (!latest) return;
  trackPendingWrite(thisVisitWrites(repository, latest, visit), 'Randevu');
  void pushScreen(appointmentPage, { appointmentId: id });
  showSnackMessage(`${quoteNumberLabel(latest)} bu ziyarette yapılacak; "İşi bitir"de hazır gelir.`);
}
