import { expect, test } from 'vitest';
import { labourListDocuments, labourPay, labourPrices, validateLabourRows } from '#/model/labourList';

const row = (ad: string, fiyat = 100, hakedis = 0) => ({
  id: ad.trim() || 'x',
  ad,
  birim: ' ',
  fiyat,
  hakedis,
});

test('a list that would confuse people is refused', () => {
  const many = (count: number) => Array.from({ length: count }, (_, index) => row(`İş ${index}`));
  const rows: [ReturnType<typeof row>[], string | null][] = [
    [[row('Montaj'), row(' ', 0)], null],
    [[row('Montaj', 0, 50)], null],
    [[row(' ')], 'Her satırın adını yaz.'],
    [[row('Montaj', 0)], '"Montaj" için müşteri fiyatını ya da ustanın hak edişini yaz.'],
    [[row('IŞIK İşi'), row(' ışık işi ')], '"ışık işi" iki kez yazılmış.'],
    [many(200), null],
    [many(201), 'Listede en çok 200 kalem olur.'],
  ];
  for (const [list, problem] of rows) expect(validateLabourRows(list)).toBe(problem);
});

test('prices and pay are kept apart', () => {
  const { fiyatlar, hakedis } = labourListDocuments(
    [row(' Montaj ', 100, 40), row('Söküm'), row('', 0)],
    'Ada',
  );
  expect(fiyatlar.kalemler).toEqual([
    { id: 'Montaj', ad: 'Montaj', birim: 'iş', fiyat: 100 },
    { id: 'Söküm', ad: 'Söküm', birim: 'iş', fiyat: 100 },
  ]);
  expect(hakedis).toMatchObject({ tutarlar: { Montaj: 40 }, yazan: 'Ada' });

  const now = new Date();
  expect(labourPrices.read('fiyatlar', { kalemler: 'x' }, now).kalemler).toEqual([]);
  const pay = labourPay.read('hakedis', { tutarlar: { a: 12.9, b: 0, c: '5', d: -1 } }, now);
  expect(pay.tutarlar).toEqual({ a: 12 });
});
