import { type JobPayment, type JobShare, jobPaymentWrites } from '#/cash/payment/jobPaymentWrites';
import { trackPendingWrite } from '#/data/pendingWrites';
import { newId } from '#/data/query';
import type { DataRepository } from '#/data/repository';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { formatLira } from '#/kit/text/money';
import { sumOf } from '#/kit/text/numbers';

/** Writes what each debt gets of a payment, and says that it stands. */
export function recordPaymentOverOpenJobs(
  repository: DataRepository,
  shares: readonly JobShare[],
  payment: JobPayment,
): void {
  trackPendingWrite(jobPaymentWrites(shares, payment, { repository, newId, now: new Date() }), 'Ödeme');
  const taken = sumOf(shares, (share) => share.amount);
  showSnackMessage(`${formatLira(taken)} ödeme kaydedildi.`);
}
