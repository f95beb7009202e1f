import { date, type RecordOf, record, text, textOr, texts, truth, whole } from '#/model/record';

/** An account that has backups, also after it was deleted. Only the server writes both records. */
export const backupAccount = record({
  ad: text,
  kullaniciAdi: text,
  rol: textOr('usta'),
  sonYedekTarih: date,
  silindi: truth,
});
export type BackupAccountEntry = RecordOf<typeof backupAccount>;

/** How the last nightly run went. */
export const nightlyBackup = record({
  tarih: date,
  /** Accounts backed up, of how many. */
  hesap: whole,
  toplamHesap: whole,
  bayt: whole,
  /** Photos that were new. */
  foto: whole,
  /** Accounts for which the night was too short. */
  kalan: whole,
  hatalar: texts,
});
export type NightlyBackupStatus = RecordOf<typeof nightlyBackup>;
