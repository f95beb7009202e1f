import { findSaleOfJob } from '#/cash/payment/customerDebts';
import { JobPaymentDialog } from '#/cash/payment/JobPaymentDialog';
import { recordPaymentDialog } from '#/cash/payment/recordQuotePayment';
import type { DataRepository } from '#/data/repository';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { openDialog } from '#/kit/pages/pageStack';
import type { JobRecord } from '#/model/job';
import { quoteOpenBalance } from '#/model/quoteBalance';
import { noticeWhileReturnable } from '#/model/withdrawalRight';

/** "Ödeme al" on a job or a debt. In a team, the money of sold work is taken on its sale: it would count twice. */
export async function takePaymentForJob(repository: DataRepository, job: JobRecord): Promise<void> {
  if (job.iptal) return showSnackMessage('İptal edilen işe ödeme alınmaz.');
  const sale = await findSaleOfJob(repository, job);
  if (sale && repository.isBusinessAccount) {
    if (quoteOpenBalance(sale) >= 1) return recordPaymentDialog(repository, sale);
    return showSnackMessage('Bu iş satıştan geldi; satışın ödemesi tamam.');
  }
  const notice = sale && noticeWhileReturnable(sale, new Date(), job.tarih);
  await openDialog(JobPaymentDialog, { job, notice });
}
