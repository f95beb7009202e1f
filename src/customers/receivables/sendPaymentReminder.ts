import type { SessionState } from '#/account/SessionState';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { openWhatsAppChat } from '#/kit/outside/outside';
import { findCustomerById } from '#/model/customer';
import { paymentReminderText } from '#/notify/reminderTexts';

interface Debt {
  customerId: string;
  amount: number;
  /** What it is for. */
  title: string;
}

/** "Ödeme iste": opens the customer's chat with what he owes. */
export async function sendPaymentReminder(session: SessionState, debt: Debt): Promise<void> {
  const customer = findCustomerById(session.customers.value ?? [], debt.customerId);
  if (!customer) return showSnackMessage('Müşteri bulunamadı.');
  const business = session.business.value;
  await openWhatsAppChat(customer.tel, paymentReminderText(debt.amount, debt.title, { customer, business }));
}
