import type { Writing } from '#/data/repository';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { cashMovementToMap, writtenLate } from '#/model/cashMovement';
import type { UserRecord } from '#/model/user';
import type { Write } from '#/model/writes';
import { type PaidPerson, staffEntryFields } from '#/payroll/actions/staffEntry';
import { canAnswer } from '#/payroll/actions/staffEntryTexts';

export const paymentMethods = ['Havale', 'Elden'] as const;
export type PaymentMethod = (typeof paymentMethods)[number];

export interface StaffPayment {
  isAdvance: boolean;
  /** Whole lira. */
  amount: number;
  method: PaymentMethod;
  date: Date;
  note: string;
}

/** Money put into somebody's hand is only there once he says so. */
export const needsReceipt = (business: UserRecord, uid: string, method: PaymentMethod) =>
  method === 'Elden' && canAnswer(business, uid);

/** The payment stands in his account and in the cash desk, both or neither; each names the other. */
export function staffPaymentWrites(
  person: PaidPerson,
  { isAdvance, amount, method, date, note }: StaffPayment,
  { repository, newId, now }: Writing,
): Write[] {
  if (amount <= 0) return [];
  const id = newId();
  const kasaId = newId();
  const entry = staffEntryFields(repository, person, {
    tur: isAdvance ? 'avans' : 'odeme',
    tutar: amount,
    etki: -amount,
    tarih: date,
    aciklama: note,
    yontem: method,
    kasaId,
    onay: needsReceipt(repository.business, person.uid, method) ? 'bekliyor' : '',
  });
  const expense = cashMovementToMap({
    gider: true,
    tutar: amount,
    kategori: 'Personel',
    aciklama: joinNonBlankWithDot([`${isAdvance ? 'Avans' : 'Ödeme'}: ${person.name.trim()}`, note.trim()]),
    tarih: date,
    odendi: writtenLate(date, now),
    kaynak: 'personel',
    kaynakId: id,
  });
  return [
    { path: repository.path('personelHareketleri', id), set: entry },
    { path: repository.path('kasa', kasaId), set: expense },
  ];
}
