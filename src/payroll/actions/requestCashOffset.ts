import type { DataRepository } from '#/data/repository';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { openDialog } from '#/kit/pages/pageStack';
import { mayPayStaffMember } from '#/model/rights';
import { hasSignInAccount } from '#/model/staffMovement';
import { OffsetRequestDialog } from '#/payroll/actions/OffsetRequestDialog';
import { type PaidPerson, saveStaffTransaction } from '#/payroll/actions/staffEntry';

/** Asks a member to keep cash of the business instead of money owed to him. Nothing counts until he agrees. */
export async function requestCashOffset(
  repository: DataRepository,
  person: PaidPerson,
  free: number,
): Promise<void> {
  if (!mayPayStaffMember(repository.person, person.uid) || !hasSignInAccount(person.uid)) return;
  const request = await openDialog(OffsetRequestDialog, { name: person.name, free });
  if (!request) return;
  saveStaffTransaction(repository, person, {
    tur: 'mahsup',
    tutar: request.amount,
    etki: 0,
    tarih: new Date(),
    aciklama: request.note,
    onay: 'bekliyor',
  });
  showSnackMessage(`${person.name}: soruldu; onaylarsa alacağından düşer.`);
}
