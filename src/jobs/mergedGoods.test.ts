import { expect, test } from 'vitest';
import { mergedGoods } from '#/jobs/mergedGoods';

test('two who change one list keep each other’s goods', () => {
  const goods = (text: string) =>
    text
      .split(', ')
      .filter(Boolean)
      .map((line) => {
        const [ad = '', miktar, fiyat] = line.split(' ');
        return { ad, miktar, fiyat };
      });
  const before = 'Vana 1 100, Vana 2 100, Boru 4 50';
  const cases: [why: string, mine: string, theirs: string, merged: string][] = [
    [
      'both add',
      `${before}, Sensör 1 800`,
      `${before}, Filtre 1 250`,
      `${before}, Sensör 1 800, Filtre 1 250`,
    ],
    [
      'taken off here, changed there',
      'Vana 1 100, Vana 2 100',
      'Vana 1 100, Vana 2 100, Boru 9 50',
      'Vana 1 100, Vana 2 100',
    ],
    [
      'changed here, taken off there',
      'Vana 1 100, Vana 2 100, Boru 5 50',
      'Vana 1 100, Vana 2 100',
      'Vana 1 100, Vana 2 100, Boru 5 50',
    ],
    [
      'both change the second of one name',
      'Vana 1 100, Vana 3 100, Boru 4 50',
      'Vana 1 100, Vana 9 120, Boru 4 50',
      'Vana 1 100, Vana 3 120, Boru 4 50',
    ],
    [
      'renamed here',
      'Vana 1 100, Vana 2 100, Hortum 4 50',
      `${before}, Kombi 1 900`,
      'Vana 1 100, Vana 2 100, Hortum 4 50, Kombi 1 900',
    ],
    ['the first of one name taken off here', 'Vana 2 100, Boru 4 50', before, 'Vana 2 100, Boru 4 50'],
  ];
  for (const [why, mine, theirs, merged] of cases) {
    expect(mergedGoods(goods(mine), goods(before), goods(theirs)), why).toEqual(goods(merged));
  }
});
