import { formatDateTimeLong } from '#/kit/text/dates';
import type { NightlyBackupStatus } from '#/model/backupStatus';
import { formatByteSize } from '#/settings/backups/backupTexts';

/** One night may be late, but never missed. */
const longest = 30 * 60 * 60 * 1000;

export const isNightlyBackupStale = ({ tarih }: NightlyBackupStatus, now: Date) =>
  !tarih || now.getTime() - tarih.getTime() > longest;

/** Null: there was no run yet. */
export const isNightlyBackupTroubled = (status: NightlyBackupStatus | null, now: Date) =>
  !status || status.hatalar.length > 0 || isNightlyBackupStale(status, now);

export const nightlyBackupTitle = (status: NightlyBackupStatus | null) =>
  status?.tarih ? `Son gece yedeği: ${formatDateTimeLong(status.tarih)}` : 'Henüz gece yedeği alınmadı';

export function nightlyBackupSummary({ hesap, toplamHesap, bayt, foto }: NightlyBackupStatus): string {
  const photos = foto > 0 ? ` · ${foto} yeni fotoğraf` : '';
  return `${hesap}/${toplamHesap} hesap · ${formatByteSize(bayt)}${photos}`;
}
