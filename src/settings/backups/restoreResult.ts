import { formatNumberTr } from '#/kit/text/numbers';
import { type PartValue, part, text, texts, whole } from '#/model/record';

/** What came of putting a backup back. */
export const restoreResult = part({
  yazilan: whole,
  silinen: whole,
  /** Sign-ins that were opened again. */
  acilanGiris: texts,
  foto: whole,
  /** The backup that was made just before. */
  oncekiYedek: text,
  rol: text,
  uyarilar: texts,
});
export type RestoreResult = PartValue<typeof restoreResult>;

export function restoreResultLines(result: RestoreResult): string[] {
  const { yazilan, silinen, foto, acilanGiris, rol, oncekiYedek } = result;
  const lines: string[] = [];
  if (yazilan > 0) lines.push(`${formatNumberTr(yazilan)} kayıt geri yazıldı.`);
  if (silinen > 0) lines.push(`${formatNumberTr(silinen)} kayıt silindi.`);
  if (foto > 0) lines.push(`${formatNumberTr(foto)} fotoğraf geri geldi.`);
  if (acilanGiris.length > 0) {
    lines.push(
      `Giriş hesabı yeniden açıldı (${acilanGiris.length}). Şifresi yok: Kullanıcılar'dan hesabı açıp "Şifre sıfırla" ile yeni şifre ver.`,
    );
  }
  if (lines.length === 0) lines.push('0 kayıt geri yazıldı.');
  if (rol === 'calisan') lines.push('Çalışan ekipte değil: işletmenin ekip kartından ekibe geri al.');
  if (oncekiYedek) {
    lines.push('Geri yüklemeden önceki hâl de yedeklendi (listede "Geri yüklemeden önce").');
  }
  return lines;
}
