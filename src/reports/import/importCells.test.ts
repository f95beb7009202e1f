import { expect, test } from 'vitest';
import { normalizeImportText, parseWholeLira } from '#/reports/import/importCells';

test('column names are compared by their letters', () => {
  expect(normalizeImportText(' Ürün  Adı (TL) ')).toBe('urun adi tl');
  expect(normalizeImportText('İLÇE/IŞIK')).toBe('ilce isik');
});

test.each([
  ['1.500', 1500],
  ['1.500,75', 1501],
  ['1,500.75', 1501],
  ['12.345.678', 12_345_678],
  ['12,5 TL', 13],
  ['₺ 99,49', 99],
  ['350 lira', 350],
  ['1.350 LİRA', 1350],
  ['1.5', 2],
  ['1,50', 2],
  [',5', 1],
  ['0', 0],
  ['(12)', -12],
  ['-1.000', -1000],
  ['1,5-', -2],
  ['2.000,-', 2000],
  ['2.000.- TL', 2000],
  ['-50,-', -50],
  ['1.2.300', null],
  ['abc', null],
  ['', null],
  ['.', null],
  ['9'.repeat(30), null],
])('%s is %s lira', (cell, lira) => {
  expect(parseWholeLira(cell)).toBe(lira);
});
