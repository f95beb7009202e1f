/*
 * Shows the sheet of an account line and carries out what was chosen there. The sheet only returns
 * a choice; the writing is left to the payroll actions called here.
 */
import type { DataRepository } from '#/data/repository';
import { openDialog } from '#/kit/pages/pageStack';
import { answerCashReceipt } from '#/payroll/actions/answerCashReceipt';
import { cancelStaffEntry, cancelTechnicianPayment } from '#/payroll/actions/cancelStaffEntry';
import { AccountLineSheet } from '#/payroll/ledger/AccountLineSheet';
import type { AccountLine } from '#/payroll/ledger/accountLines';
import type { AccountMember } from '#/payroll/ledger/accountMember';

/** What stands behind a line, and what can be done about it. */
export async function openMovementSheet(
  repository: DataRepository,
  member: AccountMember,
  line: AccountLine,
): Promise<void> {
  const choice = await openDialog(AccountLineSheet, { member, line });
  const { entry, payment } = line;
  // A line from a job has neither entry nor payment, so no choice leads to a write. With an entry,
  // a choice other than 'cancel' is an answer about cash, and just 'received' confirms it.
  if (choice === 'cancel' && entry) await cancelStaffEntry(repository, entry);
  else if (choice === 'cancel' && payment) await cancelTechnicianPayment(repository, payment);
  else if (choice && entry) await answerCashReceipt(repository, entry, choice === 'received');
}
