import { expect, test } from 'vitest';
import { stockCustodyFromMap } from '#/model/stockCustody';
import { isVehicleRemovable, teamVehicleWrites } from '#/model/teamVehicle';
import { serverTime } from '#/model/writes';

test('a technician who gets into a vehicle leaves the one he had', () => {
  const vehicle = (id: string, ...uyeler: string[]) => ({ id, ad: `${id} `, plaka: '', uyeler });
  const saved = { guncelleme: serverTime, yazan: 'Ece' };
  const writes = teamVehicleWrites({
    vehicle: vehicle('new', 'u1', 'gone'),
    isNew: true,
    vehicles: [vehicle('a', 'u1', 'u2', 'gone'), vehicle('b', 'u3')],
    staff: new Set(['u1', 'u2', 'u3']),
    by: 'Ece',
    pathOf: (id) => `ekipAraclari/${id}`,
  });
  expect(writes).toEqual([
    { path: 'ekipAraclari/a', update: { uyeler: ['u2'], ...saved } },
    {
      path: 'ekipAraclari/new',
      merge: { ad: 'new', plaka: '', uyeler: ['u1'], olusturma: serverTime, ...saved },
    },
  ]);
});

test('a vehicle goes only when nobody and nothing is left in it', () => {
  const custody = (miktar: number) =>
    stockCustodyFromMap('arac_a', { kalemler: { s_k: { ad: 'Vana', miktar } } }, new Date());
  const removable = (selected: string[], miktar: number) =>
    isVehicleRemovable(new Set(selected), ['u1'], custody(miktar));
  expect(removable(['former'], 0)).toBe(true);
  expect(removable(['u1'], 0)).toBe(false);
  expect(removable([], -2)).toBe(false);
  expect(isVehicleRemovable(new Set(), [], null)).toBe(true);
});
