import { expect, test } from 'vitest';
import type { Fields } from '#/model/writes';
import { costMigrationText, runCostMigration } from '#/settings/backups/costMigration';

/** Answers page by page, and remembers what was asked. */
function server(...pages: Fields[]) {
  const asked: string[] = [];
  const askPage = async (cursor: string) => {
    asked.push(cursor);
    return pages[asked.length - 1] ?? Promise.reject(new Error('no such page'));
  };
  return { asked, askPage };
}

test('all pages are counted together', async () => {
  const { asked, askPage } = server(
    { hesaplar: [{ kart: 3 }, { kart: 0, is: null }, 'odd'], sonraki: 'u2' },
    { hesaplar: [{ hareket: 5, satinAlma: 1 }], sonraki: 'null' },
  );
  const result = await runCostMigration(askPage);
  expect(asked).toEqual(['', 'u2']);
  const counts = '2 hesap · kart 3, hareket 5, sayım 0, satın alma 1, teklif 0, iş 0.';
  expect(costMigrationText(result, true)).toBe(`Taşınacak: ${counts}`);
  expect(costMigrationText(result, false)).toBe(`Taşındı: ${counts}`);
});

test('nothing to move is said as such', async () => {
  const result = await runCostMigration(server({ hesaplar: [{}, {}] }).askPage);
  expect(costMigrationText(result, true)).toBe('Taşınacak kayıt yok (2 hesaba bakıldı).');
  expect(costMigrationText(result, false)).toBe('Taşındı.');
});

test.each([
  ['no list', { hesaplar: { kart: 3 } }],
  ['no number', { hesaplar: [{ kart: '3' }] }],
  ['a page that fails', { hesaplar: [{ kart: 3 }], sonraki: 'u2' }],
])('%s ends the run instead of counting too little', async (_, page) => {
  await expect(runCostMigration(server(page).askPage)).rejects.toThrow();
});
