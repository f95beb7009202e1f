import { formatDateTimeLong } from '#/kit/text/dates';
import { safeFileName } from '#/kit/text/fileNames';
import { formatNumberTr } from '#/kit/text/numbers';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { toLowerCaseTr } from '#/kit/text/turkish';
import { recordSheets } from '#/settings/account/recordSheets';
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

/** Their names are plural, which no number goes before. */
const otherNames = Object.entries(recordSheets)
  .filter(([key]) => !Object.hasOwn(countedWords, key))
  .map(([key, name]) => [key, toLowerCaseTr(name)] as const);

/** What people know best comes first; what has no name for them isn't counted. */
export function backupCountsText(counts: Readonly<Record<string, number>>): string {
  const isCounted = ([key]: readonly [string, string]) => (counts[key] ?? 0) > 0;
  const count = (key: string) => formatNumberTr(counts[key]!);
  return [
    ...Object.entries(countedWords)
      .filter(isCounted)
      .map(([key, word]) => `${count(key)} ${word}`),
    ...otherNames.filter(isCounted).map(([key, name]) => `${name}: ${count(key)}`),
  ].join(' · ');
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
