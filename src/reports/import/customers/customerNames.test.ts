/*
 * Checks which neighbouring column titles count as one name, by comparing the place numbers they
 * get.
 */
import { expect, test } from 'vitest';
import { nameColumns } from '#/reports/import/customers/customerNames';

// "İkinci ad" doesn't count as a name of its own, so it keeps the 0 of "Ad".
test.each([
  ['Ad; Soyad', '0 0'],
  ['Soyadı; Adı', '0 0'],
  ['Ad; İkinci ad; Soyad', '0 0 0'],
  ['Ünvan / İsim; Soyisim', '0 0'],
  ['Ünvan; Ad; Soyad', '0 1 1'],
  ['Firma Adı; Yetkili Adı; Yetkili Soyadı', '0 1 1'],
  ['Name; Given Name; Family Name', '0 1 1'],
  ['; ', '0 0'],
])('which of the columns "%s" are one name', (names, places) => {
  const found = nameColumns(names.split('; ')).map(({ place }) => place);
  expect(found.join(' ')).toBe(places);
});
