import { loadOpenDebts, noticeOfReturnableJob } from '#/cash/payment/customerDebts';
import { OpenDebtsPaymentDialog } from '#/cash/payment/OpenDebtsPaymentDialog';
import type { DataRepository } from '#/data/repository';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { openDialog } from '#/kit/pages/pageStack';
import type { CustomerRecord } from '#/model/customer';

/** "Ödeme al" on the customer's card: one payment over his jobs and debts. */
export async function collectOpenDebtsPayment(
  repository: DataRepository,
  customer: CustomerRecord,
): Promise<void> {
  const debts = await loadOpenDebts(repository, customer.id).catch(() => null);
  if (!debts) return showSnackMessage('Borçlar okunamadı; internet bağlantını kontrol edip yeniden dene.');
  if (debts.length === 0) return showSnackMessage('Bu müşterinin açık borcu yok.');
  const notice = await noticeOfReturnableJob(repository, debts);
  await openDialog(OpenDebtsPaymentDialog, { customer, debts, notice });
}
