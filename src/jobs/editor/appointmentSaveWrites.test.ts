import { expect, test } from 'vitest';
import { appointmentSaveWrites } from '#/jobs/editor/appointmentSaveWrites';
import type { DepotRequest } from '#/jobs/editor/depotList';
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

function save(visitFields: object, others: Partial<Parameters<typeof appointmentSaveWrites>[1]> = {}) {
  const visit = appointment.read(
    'r',
    { musteriId: 'ece', zaman: { toDate: () => now }, malzemeListesi: [line], ...visitFields },
    now,
  );
  const writes = appointmentSaveWrites((collection, id) => `${collection}/${id}`, {
    ...{
      visit,
      isNew: true,
      quote: undefined,
      sourceVisit: undefined,
      surveyNote: '',
      hasDevice: false,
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

test('a device that is gone doesn’t take the appointment with it', () => {
  expect(save({ cihazId: 'c' }).has('cihazlar/c')).toBe(false);
  expect(fieldsOf(save({ cihazId: 'c' }, { hasDevice: true }).get('cihazlar/c'))).toEqual({
    bekletBitis: new Date('2026-12-31T09:00:00+03:00'),
  });
});

test('the depot gets a list, and loses it again when nothing is left on it', () => {
  const first = save({}, { depot: depot(null) });
  expect(fieldsOf(first.get('randevular/r'))).toMatchObject({ malzemeTalepId: 'yeni' });
  expect(fieldsOf(first.get('malzemeTalepleri/yeni'))).toMatchObject({ randevuId: 'r', gonderenAd: 'Derya' });

  const emptied = save(
    { malzemeTalepId: 't', malzemeListesi: [] },
    { isNew: false, depot: depot(request({})) },
  );
  expect(emptied.get('malzemeTalepleri/t')).toEqual({ path: 'malzemeTalepleri/t', delete: true });
  expect(fieldsOf(emptied.get('randevular/r'))).toMatchObject({ malzemeTalepId: null });
});

test.each([
  ['waiting: what was laid out stays so', { durum: 'bekliyor' }, { kalemler: [{ ...line, hazir: true }] }],
  [
    'waiting, for more than was laid out',
    { durum: 'bekliyor', kalemler: [{ ...line, miktar: 1, hazir: true }] },
    { kalemler: [line] },
  ],
  [
    'laid out: only who and when follow',
    { durum: 'hazir' },
    { ustaUid: 'hasan', ustaAd: 'Hasan', zaman: now },
  ],
  ['handed over', { durum: 'teslim' }, undefined],
])('a list that is %s', (_, stored, expected) => {
  const writes = save(
    { malzemeTalepId: 't', atananUid: 'hasan', atananAd: 'Hasan' },
    { isNew: false, depot: depot(request(stored)) },
  );
  const fields = fieldsOf(writes.get('malzemeTalepleri/t'));
  if (expected && 'zaman' in expected) expect(fields).toEqual(expected);
  else if (expected) expect(fields).toMatchObject({ ...expected, gonderenAd: 'Elif' });
  else expect(fields).toBeUndefined();
});

test('a list that hasn’t been read yet is left alone', () => {
  const writes = save({ malzemeTalepId: 't' }, { isNew: false, depot: depot('unread') });
  expect(writes.has('malzemeTalepleri/t')).toBe(false);
  expect(fieldsOf(writes.get('randevular/r'))).toMatchObject({ malzemeTalepId: 't' });
});

test('an edit of a planner who doesn’t reach the depot keeps the list that the server has sent', () => {
  expect(fieldsOf(save({}, { isNew: false }).get('randevular/r'))).not.toHaveProperty('malzemeTalepId');
});
