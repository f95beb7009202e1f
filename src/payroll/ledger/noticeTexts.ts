/*
 * Builds the Turkish texts that ask a member to confirm cash or an offset, and the one that
 * reports cash he says he didn't get. They are put together from the fields of one movement, and
 * the cash questions share their wording for the sum, the day and the writer.
 */
import { formatDayMonth } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import type { StaffMovementRecord } from '#/model/staffMovement';
import type { AccountMember } from '#/payroll/ledger/accountMember';

const cashGiven = ({ tur, tutar }: StaffMovementRecord) =>
  `Elden ${formatLira(tutar)} ${tur === 'avans' ? 'avans' : 'ödeme'}`;
/**
 * An empty giren adds neither a comma nor a name, so the brackets then hold the day alone.
 */
const whenAndByWhom = ({ tarih, giren }: StaffMovementRecord) =>
  `(${formatDayMonth(tarih)}${giren && `, ${giren}`})`;

/** "Elden 5.000 ₺ avans verildi (5 Mart, Hülya Er). Aldın mı?" */
export const receiptQuestion = (entry: StaffMovementRecord) =>
  `${cashGiven(entry)} verildi ${whenAndByWhom(entry)}. Aldın mı?`;

/** To who has said that he didn't get it: the two may have settled it by word since. */
export const lateReceiptQuestion = (entry: StaffMovementRecord) =>
  `${cashGiven(entry)} ${whenAndByWhom(entry)}: almadığını bildirdin. Sonradan aldıysan onayla.`;

export function offsetQuestion({ tutar, giren, aciklama }: StaffMovementRecord): string {
  const amount = formatLira(tutar);
  const question = `Üzerindeki ${amount} nakdin alacağından düşülmesi isteniyor${giren && ` (${giren})`}. Onaylarsan nakit kasaya teslim edilmiş sayılır, alacağın ${amount} azalır.`;
  return aciklama ? `${question}\nNot: ${aciklama}` : question;
}

export function disputeText(
  { tur, tutar, tarih, onayNotu }: StaffMovementRecord,
  { name, mayEdit, canAnswer }: Pick<AccountMember, 'name' | 'mayEdit' | 'canAnswer'>,
): string {
  const kind = tur === 'avans' ? 'avansı' : 'ödemeyi';
  // The member's own note follows a colon and ends the sentence as he wrote it; without one a full
  // stop does.
  const note = onayNotu ? `: ${onayNotu}` : '.';
  const complaint = `${name}, ${formatDayMonth(tarih)} tarihli elden ${formatLira(tutar)} ${kind} almadığını bildirdi${note}`;
  // The advice not to cancel is only for a viewer who may edit the account, and only while the
  // member can still answer himself.
  if (!mayEdit || !canAnswer) return complaint;
  return `${complaint}\nSonradan aldıysa kendisi "Cari hesabım"da "Aldım" der; o zaman kaydı iptal etme.`;
}
