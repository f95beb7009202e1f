import { afterEach, beforeEach, expect, test } from 'vitest';
import { movementSummary, quantityChangeFields, type StockChangeKind } from '#/model/stockCard';
import { averageAfterReceipt } from '#cloud/functions/stock/averageCost';
import { followStockCard } from '#cloud/functions/stock/followStockCard';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';
import { openTestCloud } from '#cloud/local/functions/testCloud';

test('the average follows what was bought, exactly', () => {
  let average = 0;
  const buy = (there: number, quantity: number, price: number) => {
    average = averageAfterReceipt({ quantity: there, average }, { quantity, price });
    return average;
  };
  expect(buy(0, 10, 100)).toBe(100);
  expect(buy(10, 5, 130)).toBe(110);
  expect(buy(3, 4, 100)).toBeCloseTo(104.2857, 4);
  expect(buy(7, 3, 121)).toBeCloseTo(109.3, 6);
  // A gift doesn't make the rest cheaper, and what is owed to the shelf counts as nothing.
  expect(buy(10, 5, 0)).toBeCloseTo(109.3, 6);
  expect(buy(-4, 1, 50)).toBe(50);
});

let cloud: Awaited<ReturnType<typeof openTestCloud>>;
beforeEach(async () => {
  const documents = { 'zimmetler/usta': { kalemler: { s_vana: { ad: 'Vana', miktar: 3, stokId: 'vana' } } } };
  const team = [{ userName: 'can', name: 'Can', departments: ['depo' as const] }];
  cloud = await openTestCloud(
    buildBusiness({ owner: 'patron', profile: { isletme: true }, team, documents }),
    {
      triggers: [followStockCard],
    },
  );
});
afterEach(() => expect(cloud.repeatEvents()).resolves.toEqual([]));
const root = 'users/patron';
const change = (quantity: number, kind: StockChangeKind, price?: number) =>
  cloud.write(
    'depo',
    {
      path: `${root}/stok/vana`,
      update: quantityChangeFields(
        quantity,
        movementSummary(kind, 'Can', { source: 'j1', description: 'Not' }),
      ),
    },
    ...(price ? [{ path: `${root}/stokMaliyetleri/vana`, merge: { alisFiyati: price } }] : []),
  );
const movements = () => {
  const costs = cloud.documentsIn(`${root}/stokHareketMaliyetleri`);
  return cloud
    .documentsIn(`${root}/stokHareketleri`)
    .map(({ tur, miktar, sonra }, index) => [
      tur,
      miktar,
      sonra,
      costs[index]!.birimMaliyet,
      costs[index]!.tutar,
    ]);
};

test('each change by a phone is one movement with its cost, whoever else changes the card meanwhile', async () => {
  const opening = { ad: 'Vana', birim: 'adet', miktar: 2, sonHareket: movementSummary('acilis', 'Can') };
  await cloud.write(
    'depo',
    { path: `${root}/stok/vana`, set: opening },
    { path: `${root}/stokMaliyetleri/vana`, merge: { alisFiyati: 100 } },
  );
  await change(5, 'giris', 120);
  // 2 in the depot and 3 in the vehicle at 100, 5 more at 120
  expect(cloud.stored(`${root}/stokMaliyetleri/vana`)?.ortalamaMaliyet).toBe(110);
  await Promise.all([change(-0.1, 'sarf'), change(-0.2, 'sarf')]);
  await cloud.write('depo', { path: `${root}/stok/vana`, update: { kritik: 3 } });
  await change(0, 'sayim');

  expect(movements()).toEqual([
    ['acilis', 2, 2, 100, 200],
    ['giris', 5, 7, 120, 600],
    ['sarf', -0.1, 6.9, 110, -11],
    ['sarf', -0.2, 6.7, 110, -22],
  ]);
  expect(cloud.documentsIn(`${root}/stokHareketleri`).at(-1)).toMatchObject({
    stokId: 'vana',
    ad: 'Vana',
    kaynak: 'j1',
    aciklama: 'Not',
    yapan: 'Can',
    konum: 'depo',
  });
});

test.each([
  ['an empty shelf', 0, 1500],
  ['goods that are there', 5, 1000],
  ['goods in a vehicle', 0, 1000, 'vana'],
])('a quantity typed with a new price: %s', async (_, there, cost, inVehicle = 'kombi') => {
  await cloud.write(
    '',
    { path: `${root}/zimmetler/usta`, set: { kalemler: { [`s_${inVehicle}`]: { miktar: 3 } } } },
    { path: `${root}/stok/vana`, set: { ad: 'Vana', miktar: there } },
    { path: `${root}/stokMaliyetleri/vana`, set: { alisFiyati: 1000, ortalamaMaliyet: 1000 } },
  );
  await change(10, 'sayim', 1500);
  expect(cloud.stored(`${root}/stokMaliyetleri/vana`)?.ortalamaMaliyet).toBe(cost);
  expect(movements()).toEqual([['sayim', 10, there + 10, cost, 10 * cost]]);
});

test('reaching the minimum is told of, also where the sum leaves a trace above it', async () => {
  await cloud.write('depo', { path: `${root}/stok/vana`, set: { ad: 'Gaz', miktar: 1.1, kritik: 0.7 } });
  await change(-0.4, 'sarf');
  expect(cloud.stored(`${root}/stok/vana`)?.miktar).toBeGreaterThan(0.7);
  expect(cloud.messages().map(({ baslik }) => baslik)).toEqual(['Stok azaldı']);
});
