import { formatDayMonth } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import type { StaffMovementRecord } from '#/model/staffMovement';

/** "Elden 5.000 ₺ avans verildi (5 Mart, Hülya Er). Aldın mı?" */
export function receiptQuestion({ tur, tutar, tarih, giren }: StaffMovementRecord): string {
  const kind = tur === 'avans' ? 'avans' : 'ödeme';
  return `Elden ${formatLira(tutar)} ${kind} verildi (${formatDayMonth(tarih)}${giren && `, ${giren}`}). Aldın mı?`;
}

export function offsetQuestion({ tutar, giren, aciklama }: StaffMovementRecord): string {
  const amount = formatLira(tutar);
  const question = `Üzerindeki ${amount} nakdin alacağından düşülmesi isteniyor${giren && ` (${giren})`}. Onaylarsan nakit kasaya teslim edilmiş sayılır, alacağın ${amount} azalır.`;
  return aciklama ? `${question}\nNot: ${aciklama}` : question;
}

export function disputeText({ tur, tutar, tarih, onayNotu }: StaffMovementRecord, name: string): string {
  const kind = tur === 'avans' ? 'avansı' : 'ödemeyi';
  const note = onayNotu ? `: ${onayNotu}` : '.';
  return `${name}, ${formatDayMonth(tarih)} tarihli elden ${formatLira(tutar)} ${kind} almadığını bildirdi${note}`;
}
