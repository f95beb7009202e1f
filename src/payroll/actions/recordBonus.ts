import type { DataRepository } from '#/data/repository';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { openDialog } from '#/kit/pages/pageStack';
import { formatLira } from '#/kit/text/money';
import { mayPayStaffMember } from '#/model/rights';
import { BonusDialog } from '#/payroll/actions/BonusDialog';
import { type PaidPerson, saveStaffTransaction } from '#/payroll/actions/staffEntry';

/** "Prim yaz": money on top of what was agreed. It is earned with this, and paid on its own. */
export async function recordBonus(repository: DataRepository, person: PaidPerson): Promise<void> {
  if (!mayPayStaffMember(repository.person, person.uid)) return;
  const bonus = await openDialog(BonusDialog, { name: person.name });
  if (!bonus) return;
  const { amount, description } = bonus;
  saveStaffTransaction(repository, person, {
    tur: 'prim',
    tutar: amount,
    etki: amount,
    tarih: new Date(),
    aciklama: description,
  });
  showSnackMessage(`${person.name}: ${formatLira(amount)} prim carisine yazıldı.`);
}
