import type { SessionState } from '#/account/SessionState';
import { appointmentAsOfNow } from '#/data/appointmentQueries';
import { asItStands } from '#/data/asItStands';
import type { DataRepository } from '#/data/repository';
import { approverSignature } from '#/field/review/approverSignature';
import type { ControlDecision } from '#/field/review/controlDecisionWrites';
import { MissingItemsDialog } from '#/field/review/MissingItemsDialog';
import { offerToWriteAmount } from '#/field/review/offerToWriteAmount';
import { jobWithoutEarning, offerToWriteEarning } from '#/field/review/offerToWriteEarning';
import { writeControlDecision } from '#/field/review/writeControlDecision';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { openDialog } from '#/kit/pages/pageStack';
import { awaitsDecision } from '#/model/awaitsDecision';
import { canUseServiceFormPdf } from '#/model/rights';

/** "Eksik var" */
export async function sendMissingItemsToTechnician(
  repository: DataRepository,
  id: string,
  example: string,
): Promise<void> {
  const missing = await openDialog(MissingItemsDialog, { example });
  if (missing && (await decide(repository, id, { missing }))) showSnackMessage('Eksikler ustaya gönderildi.');
}

/** "Teslimi onayla": the approver signs for the work, where he signs service forms. */
export async function approveJobHandover(session: SessionState, id: string): Promise<void> {
  const { repository } = session;
  const decision: ControlDecision = {};
  if (canUseServiceFormPdf(repository.person, repository.business)) {
    const approver = await approverSignature(repository);
    if (!approver) return;
    decision.signature = approver.signature;
    decision.keepsSignature = approver.isNew;
  }
  if (!(await decide(repository, id, decision))) return;
  showSnackMessage('Teslim onaylandı.');
  // Read while he answers the first question: later, the second would come over what he does next.
  const unpaid = jobWithoutEarning(repository, id);
  await offerToWriteAmount(repository, id);
  const job = await unpaid;
  if (job) await offerToWriteEarning(session, job);
}

/** While somebody was writing or signing, the work may have been judged by a colleague. */
async function decide(repository: DataRepository, id: string, decision: ControlDecision): Promise<boolean> {
  const latest = await asItStands(
    appointmentAsOfNow(repository, id),
    (job) => !awaitsDecision(job, repository.business),
    'Bu işe bu arada karar verilmiş; kararın yazılmadı.',
  );
  if (latest) writeControlDecision(repository, latest, decision);
  return Boolean(latest);
}
