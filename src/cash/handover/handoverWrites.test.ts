import { expect, test } from 'vitest';
import {
  approveHandoverWrites,
  refuseHandoverWrites,
  requestHandoverWrites,
  takeOverWrites,
} from '#/cash/handover/handoverWrites';
import { repositoryFor } from '#/data/repositoryFor.test.support';
import { cashHandover } from '#/model/cashCustody';
import { now } from '#/model/samples.test.support';
import { user } from '#/model/user';
import { serverTime } from '#/model/writes';

const owner = user.read('patron', { isletme: true, yetkiliAdi: 'Nermin Poyraz' }, now);
const employee = (id: string, duty: string) =>
  user.read(id, { rol: 'calisan', calisanAdi: 'Burak Tan', departmanlar: [duty] }, now);
const as = (person: typeof owner) => repositoryFor(person, owner);
const newId = () => 'yeni';

test('only whoever holds cash hands it over', () => {
  expect(requestHandoverWrites(as(employee('burak', 'satis')), 500, newId)).toEqual([
    {
      path: 'users/patron/nakitTeslimleri/yeni',
      set: { kisiUid: 'burak', kisiAd: 'Burak Tan', tutar: 500, durum: 'bekliyor', tarih: serverTime },
    },
  ]);
  for (const person of [owner, employee('hulya', 'muhasebe')])
    expect(requestHandoverWrites(as(person), 500, newId)).toEqual([]);
});

test('what somebody holds who has left is handed over and in the desk with one batch, by one of two who take it', () => {
  const balance = { uid: 'burak', name: 'Burak Tan', taken: 900, handedOver: 400, pending: 0 };
  const earlier = cashHandover.read('t1', { kisiUid: 'burak', durum: 'onaylandi', alinanTutar: 400 }, now);
  const taken = takeOverWrites(as(owner), balance, [earlier], 500, now);
  const id = `devir_burak_${now.getTime()}`;
  expect(taken).toMatchObject([
    {
      path: `users/patron/nakitTeslimleri/${id}`,
      set: { kisiUid: 'burak', tutar: 500, alinanTutar: 500, durum: 'onaylandi' },
    },
    { path: `users/patron/kasa/teslim_${id}`, set: { gider: false, tutar: 500, kaynakId: id } },
  ]);
  const next = cashHandover.read(id, { kisiUid: 'burak' }, new Date(now.getTime() + 1));
  expect(takeOverWrites(as(owner), balance, [next, earlier], 500, now)[0]!.path).not.toBe(taken[0]!.path);
});

test('what was counted enters the desk once, and nothing of what was answered already', () => {
  const waiting = cashHandover.read('t1', { kisiUid: 'burak', kisiAd: 'Burak Tan', tutar: 500 }, now);
  const [answer, income] = approveHandoverWrites(as(owner), waiting, 450, now);
  expect(answer).toMatchObject({ update: { durum: 'onaylandi', alinanTutar: 450 } });
  expect(income).toEqual({
    path: 'users/patron/kasa/teslim_t1',
    set: {
      gider: false,
      tutar: 450,
      kategori: 'Nakit teslimi',
      aciklama: 'Nakit teslimi · Burak Tan',
      tarih: now,
      kaynak: 'nakitTeslimi',
      kaynakId: 't1',
    },
  });
  expect(approveHandoverWrites(as(owner), waiting, 0, now)).toHaveLength(1);

  const answered = { ...waiting, durum: 'onaylandi' } as const;
  expect(approveHandoverWrites(as(owner), answered, 450, now)).toEqual([]);
  expect(refuseHandoverWrites(as(owner), answered, 'Para gelmedi')).toEqual([]);
});
