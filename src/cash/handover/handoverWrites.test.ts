import { expect, test } from 'vitest';
import {
  approveHandoverWrites,
  refuseHandoverWrites,
  requestHandoverWrites,
} from '#/cash/handover/handoverWrites';
import { DataRepository } from '#/data/repository';
import { cashHandover } from '#/model/cashCustody';
import { user } from '#/model/user';
import { serverTime } from '#/model/writes';

const now = new Date('2026-12-30T09:00:00Z');
const owner = user.read('patron', { isletme: true, yetkiliAdi: 'Nermin Poyraz' }, now);
const employee = (id: string, duty: string) =>
  user.read(id, { rol: 'calisan', calisanAdi: 'Burak Tan', departmanlar: [duty] }, now);
const as = (person: typeof owner) => new DataRepository('patron', () => ({ person, business: owner }));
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
