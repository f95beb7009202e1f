import { customerOf } from '#/account/customerOf';
import type { SessionState } from '#/account/SessionState';
import { trackPendingWrite } from '#/data/pendingWrites';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { openWhatsAppChat } from '#/kit/outside/outside';
import type { QuoteRecord } from '#/model/quote';
import { withPriceThatHolds, writePriceThatHolds } from '#/quotes/send/priceThatHolds';
import { quoteFollowUpMessage } from '#/quotes/send/quoteMessages';
import { isWithColleague, withColleagueText } from '#/quotes/withColleague';

/** Opens the customer's chat with the question how he has decided. */
export async function sendQuoteFollowUp(session: SessionState, quote: QuoteRecord): Promise<void> {
  // The message speaks of a quote that he has.
  if (quote.durum === 'taslak') return showSnackMessage('Önce teklifi gönder; sonucu ondan sonra sorarsın.');
  const customer = await customerOf(session, quote.musteriId);
  if (!customer && isWithColleague(session, quote)) return showSnackMessage(withColleagueText);
  if (!customer?.tel) return showSnackMessage('Müşterinin telefonu yok.');
  // He can only say yes to a price that holds.
  const asked = await withPriceThatHolds(quote, session);
  if (!asked) return;
  if (asked !== quote) writePriceThatHolds(asked, session);
  const letter = { quote, business: session.business.value, isCompany: customer.isletme };
  if (!(await openWhatsAppChat(customer.tel, quoteFollowUpMessage(letter)))) return;
  const { repository } = session;
  const update = { soruldu: new Date() };
  trackPendingWrite([{ path: repository.path('teklifler', quote.id), update }], 'Teklif');
}
