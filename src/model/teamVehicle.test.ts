import { expect, test } from 'vitest';
import { stockCustodyFromMap } from '#/model/stockCustody';
import { isVehicleRemovable, teamVehicleWrites } from '#/model/teamVehicle';
import { serverTime } from '#/model/writes';

test('a technician who gets into a vehicle leaves the one he had; other changes move nobody', () => {
  const vehicle = (id: string, ...uyeler: string[]) => ({ id, ad: `${id} `, plaka: '', uyeler });
  const saved = { guncelleme: serverTime, yazan: 'Ece' };
  const others = [vehicle('a', 'u1', 'u2', 'gone'), vehicle('b', 'u3')];
  const save = (after: ReturnType<typeof vehicle>, opened?: ReturnType<typeof vehicle>) =>
    teamVehicleWrites({
      vehicle: after,
      opened,
      vehicles: others,
      staff: new Set(['u1', 'u2', 'u3']),
      by: 'Ece',
      pathOf: (id) => id,
    });
  const leaves = { path: 'a', update: { uyeler: ['u2'], ...saved } };
  const whole = { ad: 'c', plaka: '', uyeler: ['u1'], olusturma: serverTime, ...saved };
  expect(save(vehicle('c', 'u1', 'gone'))).toEqual([leaves, { path: 'c', set: whole }]);
  expect(save(vehicle('c', 'u1'), vehicle('c'))).toEqual([
    leaves,
    { path: 'c', update: { uyeler: ['u1'], ...saved } },
  ]);
  // A colleague has moved u1 to the other vehicle while this editor stood open.
  const opened = vehicle('c', 'u3', 'u1', 'gone');
  expect(save({ ...vehicle('c', 'u1', 'u3'), plaka: '34 A 1' }, opened)).toEqual([
    { path: 'c', update: { plaka: '34 A 1', ...saved } },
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
