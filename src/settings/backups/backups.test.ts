import { expect, test } from 'vitest';
import { type BackupAccountEntry, backupAccount, nightlyBackup } from '#/model/backupStatus';
import { accountDisplayName, findBackupAccounts } from '#/settings/backups/backupAccounts';
import { backupsFromResult } from '#/settings/backups/backupEntry';
import {
  backupCountsText,
  backupDetail,
  backupFileName,
  backupMoment,
  formatByteSize,
} from '#/settings/backups/backupTexts';
import {
  isNightlyBackupStale,
  isNightlyBackupTroubled,
  nightlyBackupSummary,
} from '#/settings/backups/nightlyBackupTexts';
import { restoreResult, restoreResultLines } from '#/settings/backups/restoreResult';

test('a backup of any kind can be told from the others', () => {
  const [known, odd] = backupsFromResult({
    yedekler: [
      {
        yol: 'yedekler/u1/2025-01-31.json.gz',
        tur: 'gece',
        gun: '2025-01-31',
        zaman: '2025-01-31T00:00:05.000Z',
        bayt: 1_572_864,
        sayilar: { islenen: 3, alisFaturalari: 2, hesap: 1, isler: 0, musteriler: 1200 },
      },
      { yol: 'yedekler/u1/x.json.gz', tur: 'haftalik', gun: '2025-01-24', zaman: 'dün', sayilar: 7 },
      'odd',
    ],
  });
  expect(backupMoment(known!)).toBe('31 Ocak 2025 03:00');
  expect(backupDetail(known!)).toBe('Gece yedeği · 1,5 MB · 1.200 müşteri · alış faturaları: 2');
  expect(backupFileName(known!, 'servis1')).toBe('ortafel-yedek_servis1_2025-01-31.json');
  expect(backupFileName(known!, '')).toBe('ortafel-yedek_hesap_2025-01-31.json');
  expect(backupMoment(odd!)).toBe('2025-01-24');
  expect(backupDetail(odd!)).toBe('Yedek · 0 B');
  expect(backupsFromResult({})).toEqual([]);
  expect(backupCountsText({ hesap: 1 })).toBe('');
  expect([1023, 1024, 1_048_576].map(formatByteSize)).toEqual(['1023 B', '1 KB', '1,0 MB']);
});

test('what came back is told line by line', () => {
  const lines = (answer: object) => restoreResultLines(restoreResult.read(answer, new Date(0), {}));
  expect(lines({ yazilan: 0 })).toEqual(['0 kayıt geri yazıldı.']);
  expect(lines({ yazilan: 0, silinen: 120 })).toEqual(['120 kayıt silindi.']);
  expect(
    lines({
      yazilan: 1200,
      foto: 2,
      acilanGiris: ['u1', 'u2'],
      rol: 'calisan',
      oncekiYedek: 'yedekler/u1/a',
    }),
  ).toEqual([
    '1.200 kayıt geri yazıldı.',
    '2 fotoğraf geri geldi.',
    expect.stringContaining('yeniden açıldı (2)'),
    expect.stringContaining('Çalışan ekipte değil'),
    expect.stringContaining('önceki hâl de yedeklendi'),
  ]);
});

test('a night without a backup is noticed, and so is one with errors', () => {
  const now = new Date('2026-12-30T12:00:00Z');
  const status = (hoursAgo: number, hatalar: string[] = []) => ({
    ...nightlyBackup.read('son', { hesap: 40, toplamHesap: 42, bayt: 5_242_880, hatalar }, now),
    tarih: new Date(now.getTime() - hoursAgo * 3_600_000),
  });
  expect([29, 30, 31].map((hours) => isNightlyBackupStale(status(hours), now))).toEqual([false, false, true]);
  expect(isNightlyBackupTroubled(status(5), now)).toBe(false);
  expect(isNightlyBackupTroubled(status(5, ['u7: disk']), now)).toBe(true);
  expect(isNightlyBackupTroubled(null, now)).toBe(true);
  expect(nightlyBackupSummary(status(5))).toBe('40/42 hesap · 5,0 MB');
});

test('accounts are found in Turkish, deleted ones apart', () => {
  const account = (id: string, fields: Partial<BackupAccountEntry>) => ({
    ...backupAccount.read(id, {}, new Date(0)),
    ...fields,
  });
  const all = [
    account('u3', {}),
    account('u2', { ad: 'IŞIK Isıtma', kullaniciAdi: 'isik' }),
    account('u1', { kullaniciAdi: 'eski', silindi: true }),
    account('u4', { ad: 'Demir Tesisat' }),
  ];
  const names = (typed: string) => {
    const { deleted, present } = findBackupAccounts(all, typed);
    return [deleted, present].map((group) => group.map(accountDisplayName));
  };
  expect(names('')).toEqual([['eski'], ['Adsız hesap (u3)', 'Demir Tesisat', 'IŞIK Isıtma']]);
  expect(names(' ışık ')).toEqual([[], ['IŞIK Isıtma']]);
  expect(names('ISITMA')).toEqual([[], ['IŞIK Isıtma']]);
});
