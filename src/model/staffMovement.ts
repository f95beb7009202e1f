import { cancellation } from '#/model/cancellation';
import { date, dateOrNow, type RecordOf, record, text, typedText, whole } from '#/model/record';
import type { Fields } from '#/model/writes';

const written = {
  /** The uid; for somebody without a sign-in "k_" and an id. */
  kisiUid: text,
  kisiAd: typedText,
  /** maas, satisPrimi, prim, acilis; avans, odeme, mahsup. */
  tur: text,
  tutar: whole,
  /** What it changes in what the business owes him; 0 once cancelled. */
  etki: whole,
  /** "2026-03" */
  donem: text,
  tarih: dateOrNow,
  aciklama: typedText.leftOutWhenEmpty,
  yontem: text.leftOutWhenEmpty,
  kasaId: text.leftOutWhenEmpty,
  /** How a commission was worked out. */
  dokum: text.leftOutWhenEmpty,
  /** Of a salary: what older payments had already covered. */
  eskiOdenen: whole.leftOutWhenEmpty,
  giren: text,
  girenUid: text,
  /** The member's answer to money put into his hand: bekliyor, alindi, itiraz. */
  onay: text.leftOutWhenEmpty,
};

/** The current account between the business and one who works for it. */
export const staffMovement = record({ ...written, onayTarihi: date, onayNotu: text, iptal: cancellation });
export type StaffMovementRecord = RecordOf<typeof staffMovement>;

export type StaffMovementDirection = 'hak' | 'avans' | 'odeme';
/** What he has earned, got ahead, or got. */
export function staffMovementDirection(kind: string): StaffMovementDirection {
  if (kind === 'avans') return 'avans';
  return kind === 'odeme' || kind === 'mahsup' ? 'odeme' : 'hak';
}

const newMovement = record(written);
/** The direction is stored for the server's sums. */
export const staffTransactionToMap = (one: Omit<RecordOf<typeof newMovement>, 'id'>): Fields => ({
  ...newMovement.whole(one),
  yon: staffMovementDirection(one.tur),
});

export const hasSignInAccount = (memberId: string) => memberId !== '' && !memberId.startsWith('k_');
