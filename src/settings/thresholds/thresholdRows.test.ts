import { expect, test } from 'vitest';
import { readUserProfile } from '#/model/user';
import type { Fields } from '#/model/writes';
import { enteredPercent, thresholdRows } from '#/settings/thresholds/thresholdRows';

const rowsOf = (fields: Fields) => {
  const business = readUserProfile('p', fields);
  return thresholdRows(business, business).map(({ title, subtitle }) =>
    `${title}: ${subtitle}`.replaceAll('\u00a0', ' '),
  );
};

test('each kind of business sets the limits that it has', () => {
  expect(rowsOf({ isletme: true })).toEqual([
    'Teklif onay sınırı: Her teklif onaya gider · müdür %10 indirime kadar onaylar',
    'Satın alma onay sınırı: 5.000 ₺ üstü talep sana ya da müdüre gelir',
    'Sayım onay sınırı: 1.000 ₺ altı farkı muhasebe de onaylar; üstünü sen onaylarsın',
    'Büyük ödeme bildirimi: 10.000 ₺ ve üstü ödeme sana bildirilir',
  ]);
  expect(rowsOf({ isletme: true, rol: 'temsilci', onayEsigi: 9000, cikisEsigi: 0 })).toEqual([
    'Teklif onay sınırı: 9.000 ₺ altı indirimsiz teklif onaysız gider · müdür %10 indirime kadar onaylar',
    'Satın alma onay sınırı: 5.000 ₺ üstü talep sana ya da müdüre gelir',
    'Büyük ödeme bildirimi: Kapalı · yeni toptancı yine bildirilir',
  ]);
  expect(rowsOf({})).toEqual(['Sayım uyarı sınırı: Sayımda 1.000 ₺ üstü fark çıkan kalem yeniden sayılır']);
  expect(rowsOf({ rol: 'temsilci' })).toEqual([]);
  expect(rowsOf({ rol: 'calisan', isletme: true })).toEqual([]);
});

test.each([
  ['%12', 12],
  [' 12 % ', 12],
  ['0', 0],
  ['12,5', undefined],
  ['-1', undefined],
  ['101', undefined],
  ['', undefined],
])('"%s" as a percentage is %s', (typed, percent) => {
  expect(enteredPercent(typed, 100)).toBe(percent);
});
