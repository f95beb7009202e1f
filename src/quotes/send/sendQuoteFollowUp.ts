import type { SessionState } from '#/account/SessionState';
import { customerAsOfNow } from '#/data/customerQueries';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { openWhatsAppChat } from '#/kit/outside/outside';
import { findCustomerById } from '#/model/customer';
import type { QuoteRecord } from '#/model/quote';
import { quoteFollowUpMessage } from '#/quotes/send/quoteMessages';
import { isWithColleague, withColleagueText } from '#/quotes/withColleague';

/** Opens the customer's chat with the question how he has decided. */
export async function sendQuoteFollowUp(session: SessionState, quote: QuoteRecord): Promise<void> {
  const { repository, customers, business } = session;
  // The message speaks of a quote that he has.
  if (quote.durum === 'taslak') return showSnackMessage('Önce teklifi gönder; sonucu ondan sonra sorarsın.');
  // A new phone has the list only after a while.
  const customer =
    findCustomerById(customers.value ?? [], quote.musteriId) ??
    (await customerAsOfNow(repository, quote.musteriId));
  if (!customer && isWithColleague(session, quote)) return showSnackMessage(withColleagueText);
  if (!customer?.tel) return showSnackMessage('Müşterinin telefonu yok.');
  const letter = { quote, business: business.value, isCompany: customer.isletme };
  await openWhatsAppChat(customer.tel, quoteFollowUpMessage(letter));
}
