import { formatDateTimeLong } from '#/kit/text/dates';
import { safeFileName } from '#/kit/text/fileNames';
import { formatNumberTr } from '#/kit/text/numbers';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import type { BackupEntry } from '#/settings/backups/backupEntry';

const kindLabels: Record<string, string> = {
  gece: 'Gece yedeği',
  'silinmeden-once': 'Silinmeden önce',
  'geri-yukleme-oncesi': 'Geri yüklemeden önce',
  elle: 'Elle alınan',
};

const countedWords: Record<string, string> = {
  musteriler: 'müşteri',
  isler: 'iş',
  randevular: 'randevu',
  cihazlar: 'cihaz',
  teklifler: 'teklif',
  tahsilatlar: 'tahsilat',
  kasa: 'kasa hareketi',
  kasaTanimlari: 'kasa tanımı',
  stok: 'stok kalemi',
  calisan: 'çalışan',
  adminKayit: 'tahsilat defteri kaydı',
};

/** What people know best comes first; the account's own document isn't counted. */
export function backupCountsText(counts: Readonly<Record<string, number>>): string {
  const others = Object.keys(counts).filter((key) => !Object.hasOwn(countedWords, key) && key !== 'hesap');
  return [...Object.keys(countedWords), ...others]
    .filter((key) => (counts[key] ?? 0) > 0)
    .map((key) => `${formatNumberTr(counts[key]!)} ${countedWords[key] ?? key}`)
    .join(' · ');
}

export function formatByteSize(bytes: number): string {
  if (bytes < 1024) return `${bytes} B`;
  if (bytes < 1024 ** 2) return `${(bytes / 1024).toFixed(0)} KB`;
  return `${(bytes / 1024 ** 2).toFixed(1).replace('.', ',')} MB`;
}

export const backupMoment = ({ zaman, gun }: BackupEntry) => (zaman ? formatDateTimeLong(zaman) : gun);

/** Kind and size stand first: of a large business the counts fill many lines, and a list shows only their beginning. */
export const backupDetail = ({ tur, sayilar, bayt }: BackupEntry) =>
  joinNonBlankWithDot([kindLabels[tur] ?? 'Yedek', formatByteSize(bayt), backupCountsText(sayilar)]);

export function backupFileName({ yol }: BackupEntry, userName: string): string {
  const ownName = yol.slice(yol.lastIndexOf('/') + 1).replaceAll('.json.gz', '');
  return safeFileName(`ortafel-yedek_${userName || 'hesap'}_${ownName}.json`);
}
