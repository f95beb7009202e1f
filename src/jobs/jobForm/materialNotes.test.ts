import { expect, test } from 'vitest';
import { plannedMaterialText, usedMaterialText } from '#/jobs/jobForm/materialNotes';
import { appointment } from '#/model/appointment';
import { type LineItem, lineItem } from '#/model/lineItem';
import type { Fields } from '#/model/writes';

const now = new Date();
const board = { ad: 'Klima anakartı', miktar: 1, birim: 'adet', stokId: 'k1' };
const gas = { ad: 'R32', miktar: 0.35, birim: 'kg' };

test('planned goods are named while nobody has said whether they were used', () => {
  let isAtDepot = false;
  const named = (kullanilan: Fields[] | null, ...written: Fields[]) => {
    const visit = appointment.read('r', { malzemeListesi: [board, gas], kullanilan }, now);
    const lines = written.map((one): LineItem => lineItem.read(one, now, {}));
    return plannedMaterialText(visit, lines, isAtDepot);
  };
  const both = 'Bu işe planlanan: 1 adet Klima anakartı, 350 gr R32. Kullanıldıysa yaz.';
  const onlyGas = 'Bu işe planlanan: 350 gr R32. Kullanıldıysa yaz.';
  expect(named(null)).toBe(both);
  expect(named([{ ad: 'Bant', kaynak: 'arac' }])).toBe(both);
  // Out of his vehicle, or on the job already: by its card or by its name.
  expect(named([{ ...board, ad: 'Anakart', kaynak: 'arac' }])).toBe(onlyGas);
  expect(named(null, { ad: 'KLİMA ANAKARTI ' })).toBe(onlyGas);
  expect(named([])).toBe('');
  const fetched = [
    { ad: 'Bant', kaynak: 'arac' },
    { ad: 'Boru', kaynak: 'depo' },
  ];
  expect(named(fetched)).toBe('');
  // The pipe was asked for on site, and what was planned isn't booked yet.
  isAtDepot = true;
  expect(named(fetched)).toBe(both);
  expect([named([]), named([{ ad: 'Boru' }])]).toEqual(['', '']);

  const { kullanilan } = appointment.read('r', { kullanilan: [gas, board, board] }, now);
  expect(usedMaterialText(kullanilan!)).toBe('Usta kullandı: 350 gr R32, 2 adet Klima anakartı');
});
