/*
 * Runs lines through withMaterialLine and linkedToStock. The table adds one line without a place
 * to a list of Bakır boru, which has stock id b, and Vida, so the function has to look for a match
 * itself. The last test starts from typed lines without a stock id and one card that counts in
 * metres.
 */
import { expect, test } from 'vitest';
import { linkedToStock, withMaterialLine } from '#/jobs/editor/materialLines';
import type { MaterialLine } from '#/model/materialLine';
import { stockCard } from '#/model/stockCard';

const line = (ad: string, miktar = 1, birim = 'metre', stokId: string | null = null): MaterialLine => ({
  ad,
  miktar,
  birim,
  stokId,
  hazir: false,
  kaynak: '',
});
const pipe = stockCard.read('b', { ad: 'Bakır boru', birim: 'metre' }, new Date(0));

test.each([
  ['the same name', line('BAKIR BORU ', 3), ['Bakır boru 3', 'Vida 1']],
  ['the same product under another name', line('Boru', 3, 'metre', 'b'), ['Bakır boru 3', 'Vida 1']],
  [
    'another product of the same name',
    line('Bakır boru', 3, 'metre', 'c'),
    ['Bakır boru 1', 'Vida 1', 'Bakır boru 3'],
  ],
  ['the same name by the piece', line('Bakır boru', 3, 'adet'), ['Bakır boru 1', 'Vida 1', 'Bakır boru 3']],
])('added again by %s', (_, added, expected) => {
  // An added line with its own stock id is compared with b by id alone; one without falls back to
  // name and unit.
  const { materials, replaced } = withMaterialLine(
    [line('Bakır boru', 1, 'metre', 'b'), line('Vida')],
    undefined,
    added,
  );
  expect(materials.map(({ ad, miktar }) => `${ad} ${miktar}`)).toEqual(expected);
  // The list starts with two lines, so two afterwards mean a merge and three an addition.
  expect(replaced).toBe(expected.length === 2);
});

test('a typed line finds its stock card, unless that counts in another unit', () => {
  expect(linkedToStock(line('bakır boru'), [pipe]).stokId).toBe('b');
  expect(linkedToStock(line('bakır boru', 10, 'adet'), [pipe]).stokId).toBeNull();
});
