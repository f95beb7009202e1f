import { expect, test } from 'vitest';
import { repositoryFor } from '#/data/repositoryFor.test.support';
import { momentAt } from '#/kit/text/calendar';
import { staffMovement } from '#/model/staffMovement';
import { user } from '#/model/user';
import { serverTime } from '#/model/writes';
import { cashReceiptAnswerWrites } from '#/payroll/actions/answerCashReceipt';
import { staffPaymentWrites } from '#/payroll/payment/staffPaymentWrites';

const date = momentAt(2026, 12, 5, 12);
const team = { usta: { ad: 'Hasan Çelik' }, eski: { ad: 'Bora', durdu: true } };
const business = { isletme: true, yetkiliAdi: 'Nermin Poyraz', ekip: team };
const repository = repositoryFor(user.read('patron', business, date));
const alone = repositoryFor(user.read('patron', { ekip: team }, date));
const pay = (
  uid: string,
  more: { method?: 'Havale' | 'Elden'; amount?: number } = {},
  payer = repository,
  now = date,
) => {
  const ids = ['cari1', 'kasa1'];
  const payment = {
    isAdvance: true,
    amount: 1500,
    method: 'Elden',
    date,
    note: ' bayram ',
    ...more,
  } as const;
  const writing = { repository: payer, newId: () => ids.shift()!, now };
  return staffPaymentWrites({ uid, name: 'Hasan Çelik' }, payment, writing);
};

test('an advance lowers his balance and leaves the desk in one write, each naming the other', () => {
  expect(pay('usta')).toEqual([
    {
      path: 'users/patron/personelHareketleri/cari1',
      set: {
        kisiUid: 'usta',
        kisiAd: 'Hasan Çelik',
        tur: 'avans',
        yon: 'avans',
        tutar: 1500,
        etki: -1500,
        donem: '2026-12',
        tarih: date,
        aciklama: 'bayram',
        yontem: 'Elden',
        kasaId: 'kasa1',
        giren: 'Nermin Poyraz (patron)',
        girenUid: 'patron',
        onay: 'bekliyor',
      },
    },
    {
      path: 'users/patron/kasa/kasa1',
      set: {
        gider: true,
        tutar: 1500,
        kategori: 'Personel',
        aciklama: 'Avans: Hasan Çelik · bayram',
        tarih: date,
        kaynak: 'personel',
        kaynakId: 'cari1',
      },
    },
  ]);
  // Written some days later it stands in that day's month, and the desk has less from now on.
  const now = momentAt(2026, 12, 8, 10);
  expect(pay('usta', {}, repository, now)[1]).toMatchObject({ set: { tarih: date, odendi: now } });
  expect(pay('usta', { amount: 0 })).toEqual([]);
  // Only who got cash and can open his account is asked whether he has it.
  expect(pay('usta', { method: 'Havale' })[0]).not.toHaveProperty('set.onay');
  for (const uid of ['k_cay', 'eski']) expect(pay(uid)[0]).not.toHaveProperty('set.onay');
  expect(pay('usta', {}, alone)[0]).not.toHaveProperty('set.onay');
});

test('a member answers for money put into his hand, once unless he gets it after all', () => {
  const answer = (fields: object, received: boolean, note = '') =>
    cashReceiptAnswerWrites(
      repository,
      staffMovement.read('e', { tur: 'odeme', onay: 'bekliyor', ...fields }, date),
      { received, note },
    );
  const path = 'users/patron/personelHareketleri/e';
  expect(answer({}, true)).toEqual([{ path, update: { onay: 'alindi', onayTarihi: serverTime } }]);
  expect(answer({}, false, ' 300 aldım ')).toEqual([
    { path, update: { onay: 'itiraz', onayTarihi: serverTime, onayNotu: '300 aldım' } },
  ]);
  expect(answer({}, false, ' ')).toEqual([{ path, update: { onay: 'itiraz', onayTarihi: serverTime } }]);
  for (const settled of [{ onay: 'alindi' }, { iptal: true }, { tur: 'mahsup' }])
    expect(answer(settled, true)).toEqual([]);
  expect(answer({ onay: 'itiraz' }, true)).toMatchObject([{ update: { onay: 'alindi' } }]);
  expect(answer({ onay: 'itiraz' }, false)).toEqual([]);
});
