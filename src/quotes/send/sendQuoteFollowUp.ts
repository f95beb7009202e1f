import type { SessionState } from '#/account/SessionState';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { openWhatsAppChat } from '#/kit/outside/outside';
import { findCustomerById } from '#/model/customer';
import type { QuoteRecord } from '#/model/quote';
import { quoteFollowUpMessage } from '#/quotes/send/quoteMessages';

/** Opens the customer's chat with the question how he has decided. */
export async function sendQuoteFollowUp(
  { customers, business }: SessionState,
  quote: QuoteRecord,
): Promise<void> {
  const customer = findCustomerById(customers.value ?? [], quote.musteriId);
  if (!customer?.tel) return showSnackMessage('Müşterinin telefonu yok.');
  const letter = { quote, business: business.value, isCompany: customer.isletme };
  await openWhatsAppChat(customer.tel, quoteFollowUpMessage(letter));
}
