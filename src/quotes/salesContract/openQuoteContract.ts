import type { SessionState } from '#/account/SessionState';
import { contractFirmSigningPage, contractSigningPage } from '#/contracts/pages';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { pushScreen } from '#/kit/pages/pageStack';
import type { QuoteRecord } from '#/model/quote';
import { sendSalesContract } from '#/quotes/salesContract/sendSalesContract';

let isPreparing = false;

/** The next step of a sold quote's contract: both sign, the firm signs, or it goes to the customer once more. */
export async function openQuoteContract(session: SessionState, quote: QuoteRecord): Promise<void> {
  const record = quote.sozlesme;
  if (!record) return void pushScreen(contractSigningPage, { quote });
  if (!record.satisciImza && session.repository.isOfficeMember) {
    return void pushScreen(contractFirmSigningPage, { quote, record });
  }
  if (isPreparing) return;
  isPreparing = true;
  showSnackMessage('Sözleşme hazırlanıyor…');
  await sendSalesContract(session, { quote, record });
  isPreparing = false;
}
