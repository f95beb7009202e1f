import { expect, test } from 'vitest';
import { cashMovement } from '#/model/cashMovement';
import { collection } from '#/model/collection';
import { ledgerFigures } from '#/model/ledgerFigures';
import { now } from '#/model/samples.test.support';
import type { Fields } from '#/model/writes';

const cancelled = { iptal: true };
const paid = (document: Fields) => collection.read('t', document, now);
const moved = (document: Fields) => cashMovement.read('k', document, now);

test('the totals count exactly the rows that are neither cancelled nor still with staff', () => {
  const collections = [
    paid({ tutar: 1000 }),
    paid({ tutar: 70, zimmetUid: 'burak' }),
    paid({ tutar: 9, ...cancelled }),
  ];
  const movements = [
    moved({ tutar: 300 }),
    moved({ tutar: 40, kaynak: 'nakitTeslimi' }),
    moved({ tutar: 1500, gider: true }),
    moved({ tutar: 5, gider: true, ...cancelled }),
    moved({ tutar: 5, ...cancelled }),
  ];
  expect(ledgerFigures(collections, movements)).toEqual({
    collected: 1040,
    paidWholesalers: 0,
    typedIncome: 300,
    income: 1340,
    expense: 1500,
    net: -160,
  });
});
