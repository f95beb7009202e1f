import { expect, test } from 'vitest';
import { now } from '#/model/samples.test.support';
import {
  canApproveCount,
  countDifferences,
  countedLineCount,
  countLocationLabel,
  linesInCountOrder,
  mergeCountCosts,
  stockCount,
  stockCountCost,
  thresholdExceeded,
  withoutCountCosts,
} from '#/model/stockCount';
import { readUserProfile } from '#/model/user';
import type { Fields } from '#/model/writes';

const count = (document: Fields) => stockCount.read('s1', document, now);

test("a count keeps what was counted apart from what wasn't", () => {
  const one = count({
    konum: 'Arac',
    esik: 0,
    tasiyici: 'u1',
    yenidenSay: ['z'],
    satirlar: { a: { ad: 'a', sayilan: 0 }, z: { ad: 'Z', sayilan: '3' }, b: { ad: 'B', sayilan: 2 }, x: 5 },
    farklar: { a: { fark: -1, tutar: 9 }, b: { fark: 0 }, gone: { fark: 2 } },
  });
  expect(one).toMatchObject({ konum: 'depo', esik: 1000, tasiyici: '' });
  expect(countedLineCount(one)).toBe(2);
  expect(linesInCountOrder(one).map((line) => line.key)).toEqual(['z', 'b', 'a']);
  expect(countDifferences(one).map(({ line }) => line.key)).toEqual(['a']);
  expect(countLocationLabel(count({ konum: 'arac', tasiyici: 'arac_1' }))).toBe('Ekip · ekip aracı');
});

test('without the right to see costs only the amounts vanish, not the warning', () => {
  const one = count({ farkTutari: 1500, farklar: { a: { fark: -1, tutar: 1500 } } });
  const hidden = withoutCountCosts(one);
  expect([hidden.farkTutari, hidden.farklar.a!.tutar, thresholdExceeded(hidden)]).toEqual([0, 0, true]);

  const costs = stockCountCost.read('s1', { farkTutari: 20, farklar: { a: { tutar: 20 } } }, now);
  const merged = mergeCountCosts({ ...one, esikAsildi: false }, costs);
  expect([merged.farkTutari, merged.farklar.a!.tutar, thresholdExceeded(merged)]).toEqual([20, 20, false]);
});

test('who may approve a count', () => {
  const owner = readUserProfile('b', { isletme: true });
  const employee = (duty: string) => readUserProfile('m', { rol: 'calisan', departmanlar: [duty] });
  const big = { farkTutari: 1001 };
  const rows: [string, boolean][] = [
    ['the owner, his own, above the threshold', canApproveCount(owner, count({ ...big, sayanUid: 'b' }))],
    ['accounting', canApproveCount(employee('muhasebe'), count({ farkTutari: 1000 }))],
  ];
  const refused: [string, boolean][] = [
    ['accounting above the threshold', canApproveCount(employee('muhasebe'), count(big))],
    ['accounting, his own', canApproveCount(employee('muhasebe'), count({ sayanUid: 'm' }))],
    ['a manager', canApproveCount(employee('mudur'), count({}))],
  ];
  for (const [who, allowed] of rows) expect(allowed, who).toBe(true);
  for (const [who, allowed] of refused) expect(allowed, who).toBe(false);
});
