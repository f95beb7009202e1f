import { isAnotherPayment } from '#/cash/isAnotherPayment';
import { staffTransactionsSince } from '#/data/payrollQueries';
import { trackPendingWrite } from '#/data/pendingWrites';
import { newId } from '#/data/query';
import type { DataRepository } from '#/data/repository';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { openDialog } from '#/kit/pages/pageStack';
import { formatLira } from '#/kit/text/money';
import { mayPayStaffMember } from '#/model/rights';
import { staffMovementDirection } from '#/model/staffMovement';
import type { PaidPerson } from '#/payroll/actions/staffEntry';
import { StaffPaymentDialog } from '#/payroll/payment/StaffPaymentDialog';
import { staffPaymentWrites } from '#/payroll/payment/staffPaymentWrites';

interface Proposal {
  isAdvance: boolean;
  /** Below 1 the field stays empty. */
  proposed?: number | undefined;
}

/** Pays a member from the cash desk. True when something was written. */
export async function askStaffAdvanceOrPayment(
  repository: DataRepository,
  person: PaidPerson,
  { isAdvance, proposed = 0 }: Proposal,
): Promise<boolean> {
  if (!mayPayStaffMember(repository.person, person.uid)) {
    showSnackMessage('Kendi carine ödeme yazamazsın; patron yazar.');
    return false;
  }
  const opened = new Date();
  const payment = await openDialog(StaffPaymentDialog, { person, isAdvance, proposed });
  if (!payment) return false;
  const since = await staffTransactionsSince(repository, person.uid, opened);
  const paid = since.find(({ tur, etki }) => staffMovementDirection(tur) !== 'hak' && etki < 0);
  if (!(await isAnotherPayment(paid))) return false;
  const writes = staffPaymentWrites(person, payment, { repository, newId, now: new Date() });
  trackPendingWrite(writes, isAdvance ? 'Avans' : 'Ödeme');
  const kind = isAdvance ? 'avans' : 'ödeme';
  showSnackMessage(`${person.name}: ${formatLira(payment.amount)} ${kind} yazıldı; kasaya gider düştü.`);
  return true;
}
