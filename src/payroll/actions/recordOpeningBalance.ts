import type { DataRepository } from '#/data/repository';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { openDialog } from '#/kit/pages/pageStack';
import { mayPayStaffMember } from '#/model/rights';
import { OpeningBalanceDialog } from '#/payroll/actions/OpeningBalanceDialog';
import { type PaidPerson, saveStaffTransaction } from '#/payroll/actions/staffEntry';

/** What was open between the two before the account was kept here. */
export async function recordOpeningBalance(repository: DataRepository, person: PaidPerson): Promise<void> {
  if (!mayPayStaffMember(repository.person, person.uid)) return;
  const opening = await openDialog(OpeningBalanceDialog, { name: person.name });
  if (!opening) return;
  const { amount, isOwedToMember, note } = opening;
  saveStaffTransaction(repository, person, {
    tur: 'acilis',
    tutar: amount,
    etki: isOwedToMember ? amount : -amount,
    tarih: new Date(),
    aciklama: note,
  });
  showSnackMessage('Açılış bakiyesi yazıldı.');
}
