import { expect, test } from 'vitest';
import { materialRequest } from '#/model/materialRequest';
import { awaitsMaterial, computeRestockLines, incomingQuantities, levelNoteForLine } from '#/model/restock';
import { now } from '#/model/samples.test.support';
import { stockCard } from '#/model/stockCard';
import { stockCustodyFromMap } from '#/model/stockCustody';
import { vehicleLevels } from '#/model/vehicleLevels';
import type { Fields } from '#/model/writes';

const levelsOf = (...lines: Fields[]) =>
  vehicleLevels.read('u1', { kalemler: Object.fromEntries(lines.map((line, key) => [key, line])) }, now);
const holding = (miktar: number) =>
  stockCustodyFromMap('u1', { kalemler: { s_k: { ad: 'Vana', stokId: 'k', miktar } } }, now);

test('a vehicle is filled up once it has fallen below its minimum', () => {
  const needed = (level: Fields, there: number, coming = 0) =>
    computeRestockLines(
      holding(there),
      levelsOf({ stokId: 'k', ad: 'Vana', ...level }),
      new Map([['k', coming]]),
    ).map((line) => line.miktar);
  expect(needed({ enAz: 5, enCok: 10 }, 3, 1)).toEqual([6]);
  expect(needed({ enAz: 5 }, 2)).toEqual([3]);
  expect(needed({ enAz: 5, enCok: 10 }, 5)).toEqual([]);
  expect(needed({ enAz: 0, enCok: 10 }, 0)).toEqual([]);
  expect(needed({ enAz: 1, enCok: 1 }, 0.1, 0.2)).toEqual([0.7]);

  const levels = levelsOf({ stokId: 'k', enAz: 5 }, { stokId: 'old', enAz: 5 });
  const archive = [stockCard.read('old', { aktif: false }, now)];
  expect(computeRestockLines(null, levels, new Map(), archive).map(({ stokId }) => stokId)).toEqual(['k']);
});

test('material counts as coming until the technician has confirmed it', () => {
  const request = (fields: Fields) =>
    materialRequest.read('t', { kalemler: [{ ad: 'Vana', miktar: 2, stokId: 'k' }], ...fields }, now);
  const coming = (fields: Fields) => incomingQuantities([request(fields)]).get('k') ?? 0;
  const rows: [Fields, number][] = [
    [{ tur: 'liste' }, 2],
    [{ durum: 'teslim', ustaOnay: 'duzeltme' }, 2],
    [{ durum: 'teslim', ustaOnay: 'onaylandi' }, 0],
    [{ durum: 'teslim' }, 0],
    [{ tur: 'iade' }, 0],
    [{ tur: 'liste', randevuIptal: true }, 0],
    [{ tur: 'liste', randevuBitti: true }, 0],
    [{ tur: 'liste', randevuBitti: true, durum: 'teslim', ustaOnay: 'bekliyor' }, 2],
  ];
  for (const [fields, quantity] of rows) expect(coming(fields), JSON.stringify(fields)).toBe(quantity);

  const awaits = (fields: Fields) => awaitsMaterial([request(fields)], 'arac_1');
  expect(awaits({ tur: 'liste', tasiyici: 'arac_1' })).toBe(true);
  expect(awaits({ tur: 'liste', tasiyici: 'arac_2' })).toBe(false);
});

test('the note says how much should be there', () => {
  const [vana] = holding(3).lines;
  expect(levelNoteForLine(levelsOf({ stokId: 'k', enAz: 5 }), vana!)).toBe(
    'En azın altında · en az 5 · en çok 5',
  );
  expect(levelNoteForLine(levelsOf({ stokId: 'k', enAz: 2.5, enCok: 4 }), vana!)).toBe(
    'en az 2,5 · en çok 4',
  );
  expect(levelNoteForLine(levelsOf({ stokId: 'k', enCok: 4 }), vana!)).toBeNull();
});
