import { expect, test } from 'vitest';
import { labourItemsMatching, manualLabourLine, pickedLabourQuantity } from '#/quotes/labour/labourChoice';
import { labourListSignature, mergedLabourRows, rowsOfLists } from '#/quotes/labour/labourPriceRow';
import { labourSuggestions } from '#/quotes/labour/labourSuggestions';

test('an empty quantity is one, and anything but a number above 0 is none', () => {
  const typed = ['', '2,5', '1.250', '0', '-1', 'iki'].map(pickedLabourQuantity);
  expect(typed).toEqual([1, 2.5, 1250, null, null, null]);
  const fields = { ad: ' Söküm ', adet: '', birim: 'gün', birimFiyat: '1.500' };
  expect(manualLabourLine(fields)).toEqual({
    kalemId: '',
    ad: 'Söküm',
    birim: 'gün',
    adet: 1,
    birimFiyat: 1500,
  });
  expect(manualLabourLine({ ...fields, birimFiyat: '' })).toBeNull();
});

test('the search minds neither signs nor Turkish letters, nor what stands between the words', () => {
  const wall = { id: 'wall', ad: 'Kombi-montajı (duvar)', birim: 'iş', fiyat: 1 };
  const both = [{ ...wall, id: 'yearly', ad: 'Kombi yıllık montajı' }, wall];
  const rows: [query: string, found: string[]][] = [
    ['MONTAJI  duvar', ['wall']],
    ['kombi montaji', ['wall', 'yearly']],
    [' ', ['yearly', 'wall']],
    ['petek', []],
  ];
  for (const [query, found] of rows)
    expect(
      labourItemsMatching(both, query).map(({ id }) => id),
      query,
    ).toEqual(found);
});

test('a new list begins with the work of the trade', () => {
  const of = (...chosen: string[]) => labourSuggestions({ chosen, professions: [] });
  expect(of('kombi').largerJob).toBe('Full tesisat 9-11 grup');
  expect(of('bilgisayar')).toEqual({
    names: [
      'Format ve kurulum',
      'Temizlik ve termal macun',
      'Arıza',
      'Ekran değişimi',
      'Parça yükseltme',
      'Veri kurtarma',
    ],
    largerJob: 'Format ve kurulum, büyük iş',
  });
  expect(of('boya-badana').names).not.toContain('Keşif');
});

test('who saves a list that stood open changes what he has touched, and nothing else', () => {
  const rows = (...all: [id: string, fiyat: string, hakedis: string][]) =>
    all.map(([id, fiyat, hakedis]) => ({ id, ad: id, birim: 'iş', fiyat, hakedis }));
  const before = rows(
    ['kombi', '1.000', '300'],
    ['petek', '400', ''],
    ['klima', '900', ''],
    ['boru', '50', ''],
  );
  const mine = rows(
    ['kombi', '1.000', '350'],
    ['petek', '400', ''],
    ['klima', '950', ''],
    ['söküm', '200', ''],
  );
  const theirs = rows(['kombi', '2.000', '300'], ['boru', '60', ''], ['keşif', '500', '']);
  expect(mergedLabourRows(mine, before, theirs)).toEqual(
    rows(['kombi', '2.000', '350'], ['klima', '950', ''], ['söküm', '200', ''], ['keşif', '500', '']),
  );
});

test('an empty row more is no change', () => {
  const rows = rowsOfLists({
    prices: [{ id: 'a', ad: 'Montaj', birim: 'iş', fiyat: 900 }],
    earnings: { a: 400 },
  });
  const empty = { id: 'b', ad: ' ', birim: 'iş', fiyat: '', hakedis: '' };
  expect(labourListSignature([...rows, empty])).toBe(labourListSignature(rows));
  expect(labourListSignature([{ ...rows[0]!, hakedis: '401' }])).not.toBe(labourListSignature(rows));
});
