import { expect, test } from 'vitest';
import type { Paths } from '#/data/repository';
import { appointmentSaveWrites } from '#/jobs/editor/appointmentSaveWrites';
import { type DepotRequest, unsentMaterialText } from '#/jobs/editor/depotList';
import { appointment } from '#/model/appointment';
import { materialRequest } from '#/model/materialRequest';
import { quote } from '#/model/quote';
import { serverTime, type Write } from '#/model/writes';

const now = new Date('2026-12-30T09:00:00+03:00');
const line = { ad: 'Boru', miktar: 2, birim: 'metre' };
const request = (fields: object) =>
  materialRequest.read(
    't',
    { tur: 'liste', gonderenAd: 'Elif', kalemler: [{ ...line, hazir: true }], ...fields },
    now,
  );

const visitOf = (fields: object) =>
  appointment.read(
    'r',
    { musteriId: 'ece', zaman: { toDate: () => now }, malzemeListesi: [line], ...fields },
    now,
  );

const repository: Paths = { path: (collection, id) => `${collection}/${id}` };
function save(visitFields: object, others: Partial<Parameters<typeof appointmentSaveWrites>[1]> = {}) {
  const visit = visitOf(visitFields);
  const writes = appointmentSaveWrites(repository, {
    ...{
      visit,
      before: undefined,
      quote: undefined,
      sourceVisit: undefined,
      note: '',
      now,
    },
    depot: null,
    ...others,
  });
  return new Map(writes.map((write) => [write.path, write]));
}
const depot = (known: DepotRequest) => ({ request: known, sentBy: 'Derya', newId: () => 'yeni' });
const fieldsOf = (write: Write | undefined) => write && Object.values(write)[1];

test.each([
  ['sent', 'gonderildi', { durum: 'kabul', randevuId: 'r', sonucTarihi: serverTime }],
  ['accepted before', 'kabul', { durum: 'kabul', randevuId: 'r' }],
  ['cancelled', 'iptal', undefined],
])('the sale behind it, %s', (_, durum, expected) => {
  const sale = quote.read('q', { durum }, now);
  expect(fieldsOf(save({ teklifId: 'q' }, { quote: sale }).get('teklifler/q'))).toEqual(expected);
});

test('the depot gets a list, and loses it again when nothing is left on it', () => {
  const first = save({}, { depot: depot(null) });
  expect(fieldsOf(first.get('randevular/r'))).toMatchObject({ malzemeTalepId: 'yeni' });
  expect(fieldsOf(first.get('malzemeTalepleri/yeni'))).toMatchObject({ randevuId: 'r', gonderenAd: 'Derya' });

  const emptied = save(
    { malzemeTalepId: 't', malzemeListesi: [] },
    { before: visitOf({ malzemeTalepId: 't' }), depot: depot(request({})) },
  );
  expect(emptied.get('malzemeTalepleri/t')).toEqual({ path: 'malzemeTalepleri/t', delete: true });
  expect(fieldsOf(emptied.get('randevular/r'))).toMatchObject({ malzemeTalepId: null });
});

const more = [{ ...line, miktar: 3 }];
test.each([
  ['waiting', { durum: 'bekliyor' }, [line], undefined],
  ['waiting, and asked for more', { durum: 'bekliyor' }, more, { adet: 1, kalemler: more }],
  ['laid out', { durum: 'hazir' }, more, undefined],
  ['handed over', { durum: 'teslim' }, [line], undefined],
])(
  'an edit leaves what the depot has done alone: a list that is %s',
  (_, stored, malzemeListesi, expected) => {
    const writes = save(
      { malzemeTalepId: 't', atananUid: 'hasan', atananAd: 'Hasan', malzemeListesi },
      { before: visitOf({ malzemeTalepId: 't' }), depot: depot(request(stored)) },
    );
    expect(fieldsOf(writes.get('malzemeTalepleri/t'))).toEqual(expected);
  },
);

test('of a list with another line, the rest stays laid out', () => {
  const malzemeListesi = [line, { ad: 'Vana', miktar: 1, birim: 'adet' }];
  const writes = save(
    { malzemeTalepId: 't', malzemeListesi },
    { before: visitOf({ malzemeTalepId: 't' }), depot: depot(request({})) },
  );
  const [pipe, valve] = malzemeListesi;
  expect(fieldsOf(writes.get('malzemeTalepleri/t'))).toMatchObject({
    kalemler: [{ ...pipe, hazir: true }, valve],
  });
});

test('an edit writes what was changed, and leaves a list alone that hasn’t been read yet', () => {
  const before = visitOf({ malzemeTalepId: 't' });
  const writes = save({ malzemeTalepId: 't', sure: 90 }, { before, depot: depot('unread') });
  expect(writes.get('randevular/r')).toEqual({ path: 'randevular/r', update: { sure: 90 } });
  expect(writes.has('malzemeTalepleri/t')).toBe(false);
  expect(save({ malzemeTalepId: 't' }, { before }).has('randevular/r')).toBe(false);
});

test('who changed a list that the depot had just finished hears what didn’t go', () => {
  const [pipe] = visitOf({}).malzemeListesi;
  expect(unsentMaterialText([pipe!], [pipe!])).toBe('');
  expect(unsentMaterialText([pipe!, { ...pipe!, ad: 'Vana' }], [pipe!])).toContain('girmedi: Vana.');
  expect(unsentMaterialText([], [pipe!])).toContain('değişiklik gitmedi');
});
