import { firstValueFrom } from 'rxjs';
import { customerOf } from '#/account/customerOf';
import type { SessionState } from '#/account/SessionState';
import { buildStatementLines, overpaidAmount, statementBalance } from '#/cash/statement/statementLines';
import { within } from '#/data/cloudFailure';
import { type CustomerBooks, watchCustomerBooks } from '#/data/customerBooks';
import type { DataRepository } from '#/data/repository';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { openWhatsAppChat } from '#/kit/outside/outside';
import { formatLira } from '#/kit/text/money';
import { customerDisplayName } from '#/model/customer';
import { paymentReminderText } from '#/notify/reminderTexts';

export interface Debt {
  customerId: string;
  amount: number;
  /** What it is for. */
  title: string;
}

/** "Ödeme iste": opens the customer's chat with what he owes. */
export async function sendPaymentReminder(session: SessionState, debt: Debt): Promise<void> {
  const customer = await customerOf(session, debt.customerId);
  if (!customer) return showSnackMessage('Müşteri bulunamadı.');
  const business = session.business.value;
  const { amount, title, overpaid } = amountToAsk(debt, await loadBooks(session.repository, customer.id));
  if (amount < 1) {
    return showSnackMessage(`${customerDisplayName(customer)} ${overpaidText({ amount, overpaid })}`);
  }
  await openWhatsAppChat(customer.tel, paymentReminderText(amount, title, { customer, business, overpaid }));
}

/** Who paid too much for one thing has that much less to pay for the others: he is asked for what his account says. */
export function amountToAsk({ amount, title }: Omit<Debt, 'customerId'>, books: CustomerBooks | undefined) {
  const balance = books ? statementBalance(buildStatementLines(books)) : 0;
  const overpaid = books ? overpaidAmount(books, balance) : 0;
  return overpaid < 1 ? { amount, title, overpaid: 0 } : { amount: balance, title: '', overpaid };
}

/** "200 ₺ fazla ödemiş; hesabında 100 ₺ borç kalıyor." */
export const overpaidText = ({ amount, overpaid }: { amount: number; overpaid: number }) =>
  `${formatLira(overpaid)} fazla ödemiş; hesabında ${amount < 1 ? 'borç kalmıyor' : `${formatLira(amount)} borç kalıyor`}.`;

/** Undefined when not all of them can be had. */
async function loadBooks(repository: DataRepository, customerId: string): Promise<CustomerBooks | undefined> {
  try {
    const { books, isComplete } = await within(4, firstValueFrom(watchCustomerBooks(repository, customerId)));
    return isComplete ? books : undefined;
  } catch (error) {
    console.error('Müşterinin hesabı okunamadı: ', error);
    return undefined;
  }
}
