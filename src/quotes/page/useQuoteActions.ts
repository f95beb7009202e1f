import { useAppState } from '#/account/appState';
import { recordRetailSalePayment } from '#/cash/payment/recordQuoteOutcome';
import { recordPaymentDialog } from '#/cash/payment/recordQuotePayment';
import { asItStands } from '#/data/asItStands';
import { trackPendingWrite } from '#/data/pendingWrites';
import { quoteAsOfNow } from '#/data/quoteQueries';
import { appointmentEditorPage, appointmentPage } from '#/jobs/pages';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { callPhone } from '#/kit/outside/outside';
import { pushScreen, replaceScreen } from '#/kit/pages/pageStack';
import { usePage } from '#/kit/pages/usePage';
import { quoteHasMoved } from '#/model/quote';
import type { Fields } from '#/model/writes';
import { openJobStages } from '#/quotes/afterSale/openJobStages';
import { recordQuoteClosingAction } from '#/quotes/afterSale/recordQuoteClosingAction';
import { rejectQuoteAsApprover } from '#/quotes/ending/cancelQuote';
import { closeQuoteAsRejected, writeQuoteRefusal } from '#/quotes/ending/closeQuoteAsRejected';
import { answerDealtWith } from '#/quotes/followUp';
import { openQuoteEditor } from '#/quotes/openQuoteEditor';
import type { QuoteAction } from '#/quotes/page/quoteSteps';
import type { QuoteOnPage } from '#/quotes/page/useQuoteOnPage';
import { askWhetherNow, visitAtCustomer, workInThisVisit } from '#/quotes/page/workInThisVisit';
import { quoteEditorPage, quotePage } from '#/quotes/pages';
import { postponeQuoteDecision } from '#/quotes/postponeQuoteDecision';
import { openQuoteContract } from '#/quotes/salesContract/openQuoteContract';
import { sendQuoteFollowUp } from '#/quotes/send/sendQuoteFollowUp';

/** What each button of the quote's page does. */
export function useQuoteActions({ quote, customer }: QuoteOnPage): Record<QuoteAction, () => unknown> {
  const session = useAppState();
  const { repository } = session;
  const page = usePage();

  const change = (fields: Fields, label: string) =>
    trackPendingWrite([{ path: repository.path('teklifler', quote.id), update: fields }], label);

  const openContract = () => openQuoteContract(session, quote);

  return {
    requestApproval() {
      change({ onay: 'bekliyor', onayNotu: '' }, 'Onay isteği');
      showSnackMessage('Teklif onaya gönderildi.');
    },
    edit: () => customer && openQuoteEditor(customer, quote),
    revise: () => customer && pushScreen(quoteEditorPage, { customer, quote, isRevision: true }),
    openNewVersion: () => quote.sonrakiId && replaceScreen(quotePage, { quoteId: quote.sonrakiId }),
    openStages: () => openJobStages(quote.id),
    recordClosing: () => recordQuoteClosingAction(repository, quote),
    askResult: () => sendQuoteFollowUp(session, quote),
    callCustomer: () => customer && callPhone(customer.tel),
    askLater: () => postponeQuoteDecision(repository, quote, 3),
    lose: () => closeQuoteAsRejected(repository, quote),
    refuse: () => writeQuoteRefusal(repository, quote),
    sell: () => recordRetailSalePayment(repository, quote),
    async plan() {
      const visit = visitAtCustomer(session, quote.musteriId);
      const when = visit ? await askWhetherNow(visit) : 'later';
      if (!when || !page.isOpen()) return;
      if (visit && when === 'now') await workInThisVisit(repository, quote, visit);
      else if (customer) void pushScreen(appointmentEditorPage, { customer, quote });
    },
    openVisit: () => quote.randevuId && pushScreen(appointmentPage, { appointmentId: quote.randevuId }),
    async reopen() {
      const latest = await asItStands(quoteAsOfNow(repository, quote.id), (one) =>
        one.durum === 'ret' ? null : (quoteHasMoved(one, quote) ?? 'Bu teklif bu arada yeniden açıldı.'),
      );
      if (latest) change({ durum: 'gonderildi', ...answerDealtWith(latest) }, 'Teklif');
    },
    takePayment: () => recordPaymentDialog(repository, quote),
    signContract: openContract,
    awaitContract: openContract,
    sendContract: openContract,
    cancelAsApprover: () => rejectQuoteAsApprover(repository, quote, page),
  };
}
