import { trackPendingWrite } from '#/data/pendingWrites';
import { newId } from '#/data/query';
import type { DataRepository } from '#/data/repository';
import { monthKey } from '#/kit/text/dates';
import { type StaffMovementRecord, staffTransactionToMap } from '#/model/staffMovement';
import type { Fields, Write } from '#/model/writes';
import { staffEntryLabel } from '#/payroll/actions/staffEntryTexts';

/** Whose account it is. */
export interface PaidPerson {
  uid: string;
  name: string;
}

export type NewStaffEntry = Pick<StaffMovementRecord, 'tur' | 'tutar' | 'etki' | 'tarih'> &
  Partial<StaffMovementRecord>;

/** An entry as it is stored, with its author. Its month is that of its date unless it names another. */
export const staffEntryFields = (
  repository: DataRepository,
  { uid, name }: PaidPerson,
  entry: NewStaffEntry,
): Fields =>
  staffTransactionToMap({
    kisiUid: uid,
    kisiAd: name,
    donem: monthKey(entry.tarih),
    aciklama: '',
    yontem: '',
    kasaId: '',
    dokum: '',
    eskiOdenen: 0,
    onay: '',
    ...entry,
    giren: repository.actorName,
    girenUid: repository.person.id,
  });

/** Why the server refuses what is earned once a month. */
export const writtenMeanwhile = 'bu arada başkası yazmış';

/** What is earned once a month comes with an id of its own: the server then keeps the first. */
export function saveStaffTransaction(
  repository: DataRepository,
  person: PaidPerson,
  entry: NewStaffEntry,
  monthlyId?: string,
): void {
  if (entry.tutar <= 0) return;
  const write: Write = {
    path: repository.path('personelHareketleri', monthlyId ?? newId()),
    set: staffEntryFields(repository, person, entry),
  };
  const label = staffEntryLabel({ donem: monthKey(entry.tarih), aciklama: '', ...entry });
  trackPendingWrite([write], label, monthlyId && writtenMeanwhile);
}
