import { expect, test } from 'vitest';
import { plannedMaterialText, usedMaterialText } from '#/jobs/jobForm/materialNotes';
import { appointment } from '#/model/appointment';
import { type LineItem, lineItem } from '#/model/lineItem';
import { materialRequest } from '#/model/materialRequest';
import type { Fields } from '#/model/writes';

const now = new Date();
const board = { ad: 'Klima anakartı', miktar: 1, birim: 'adet', stokId: 'k1' };
const gas = { ad: 'R32', miktar: 0.35, birim: 'kg' };

test('planned goods are named while nobody has said whether they were used', () => {
  const both = 'Bu işe planlanan: 1 adet Klima anakartı, 350 gr R32. Kullanıldıysa yaz.';
  const onlyGas = 'Bu işe planlanan: 350 gr R32. Kullanıldıysa yaz.';
  const named = (visit: Fields, list: Fields | null = null, ...written: Fields[]) =>
    plannedMaterialText(
      appointment.read('r', { malzemeListesi: [board, gas], ...visit }, now),
      written.map((one): LineItem => lineItem.read(one, now, {})),
      list && materialRequest.read('m', { tur: 'liste', kalemler: [board, gas], ...list }, now),
    );

  // Nobody was asked. On the job already counts by its card or by its name.
  expect(named({})).toBe(both);
  expect(named({}, null, { ad: 'KLİMA ANAKARTI ' })).toBe(onlyGas);
  expect(named({}, { durum: 'teslim' })).toBe(both);
  expect(named({}, { durum: 'iptal' })).toBe('');

  // He was asked, but not about the depot's list: it hands it over late, or he hasn't counted it.
  const atDepot = { durum: 'hazir' };
  const fetched = {
    kullanilan: [
      { ad: 'Bant', kaynak: 'arac' },
      { ...gas, kaynak: 'depo' },
    ],
  };
  expect(named(fetched, atDepot)).toBe(both);
  expect(named({ kullanilan: [] }, atDepot)).toBe(both);
  expect(named({ kullanilan: [{ ...board, ad: 'Anakart', kaynak: 'arac' }] }, atDepot)).toBe(onlyGas);
  expect(named(fetched, { durum: 'teslim', ustaOnay: 'bekliyor' })).toBe(both);
  // Planned as "Anakart", found by the depot.
  expect(named({ ...fetched, malzemeListesi: [{ ad: 'Anakart' }] }, atDepot)).toBe(both);

  // He has counted it, or he named all parts when he ended the visit himself.
  expect(named(fetched, { durum: 'teslim', ustaOnay: 'onaylandi' })).toBe('');
  expect(named(fetched, { durum: 'teslim', ustaOnay: 'duzeltme' })).toBe('');
  expect(named(fetched, { durum: 'teslim', ustaOnay: 'bekliyor', kullanilan: [] })).toBe('');
  expect(named({ ...fetched, yapan: 'Elif' }, atDepot)).toBe('');
  expect(named(fetched)).toBe('');
});

test('what was used is named once each, gas as the form asks for it', () => {
  const { kullanilan } = appointment.read('r', { kullanilan: [gas, board, board] }, now);
  expect(usedMaterialText(kullanilan!)).toBe('Usta kullandı: 350 gr R32, 2 adet Klima anakartı');
});
