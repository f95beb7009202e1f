import { expect, test } from 'vitest';
import { changedDebts } from '#/cash/payment/changedDebts';
import { changedSale } from '#/cash/payment/changedSale';
import { allocateOldestFirst, jobPaymentWrites } from '#/cash/payment/jobPaymentWrites';
import { quotePaymentWrites, saleWrites } from '#/cash/payment/quotePaymentWrites';
import { repositoryFor } from '#/data/repositoryFor.test.support';
import { job } from '#/model/job';
import { quote } from '#/model/quote';
import { now, stored } from '#/model/samples.test.support';
import { user } from '#/model/user';
import { plus, serverTime } from '#/model/writes';

const owner = user.read('patron', { isletme: true, yetkiliAdi: 'Nermin Poyraz' }, now);
const seller = user.read('burak', { rol: 'calisan', calisanAdi: 'Burak Tan', departmanlar: ['satis'] }, now);

function writingAs(person: typeof owner) {
  let last = 0;
  const repository = repositoryFor(person, owner);
  return { repository, newId: () => `yeni${++last}`, now };
}

const customer = { musteriId: 'ece', musteriAd: 'Ece Öz' };
const goods = { ad: 'Filtre', miktar: 2, birim: 'adet', birimFiyat: 500, stokId: 'k' };
const offer = quote.read('q', { ...customer, malzemeler: [goods] }, now);
const cash = { amount: 300, method: 'Nakit' } as const;

test('cash stays with the employee who took it, and nobody else', () => {
  const taken = { isId: '', teklifId: 'q', ...customer, tutar: 300, yontem: 'Nakit', tarih: now };
  expect(quotePaymentWrites(offer, cash, writingAs(seller))).toEqual([
    { path: 'users/patron/teklifler/q', update: { odenen: plus(300) } },
    { path: 'users/patron/tahsilatlar/yeni1', set: { ...taken, zimmetUid: 'burak', alan: 'Burak Tan' } },
    {
      path: 'users/patron/nakitZimmet/yeni1',
      set: {
        kisiUid: 'burak',
        kisiAd: 'Burak Tan',
        tutar: 300,
        tahsilatId: 'yeni1',
        musteriAd: 'Ece Öz',
        tarih: now,
      },
    },
  ]);
  expect(quotePaymentWrites(offer, cash, writingAs(owner))).toEqual([
    { path: 'users/patron/teklifler/q', update: { odenen: plus(300) } },
    { path: 'users/patron/tahsilatlar/yeni1', set: { ...taken, alan: 'Nermin Poyraz (patron)' } },
  ]);
  expect(quotePaymentWrites(offer, { ...cash, method: 'Kart' }, writingAs(seller))).toHaveLength(2);
  expect(quotePaymentWrites(offer, { ...cash, amount: 0 }, writingAs(seller))).toEqual([]);
});

test('a sale over the counter sends the depot to hand the goods over', () => {
  const sold = { durum: 'kabul', sonucTarihi: serverTime };
  expect(saleWrites(offer, writingAs(owner))).toEqual([{ path: 'users/patron/teklifler/q', update: sold }]);
  const [state, request] = saleWrites({ ...offer, tur: 'perakende' }, writingAs(owner));
  expect(state).toEqual({ path: 'users/patron/teklifler/q', update: sold });
  expect(request).toMatchObject({
    path: 'users/patron/malzemeTalepleri/yeni1',
    set: {
      tur: 'satis',
      ad: 'Müşteriye teslim · Ece Öz',
      adet: 1,
      durum: 'bekliyor',
      teklifId: 'q',
      kalemler: [{ ad: 'Filtre', miktar: 2, birim: 'adet', stokId: 'k' }],
    },
  });
});

test('one payment closes the oldest debts first, at one moment', () => {
  const debt = (id: string, day: string, iscilik: number, fields = {}) =>
    job.read(id, { tarih: stored(`2026-03-${day}T09:00:00Z`), iscilik, musteriId: 'ece', ...fields }, now);
  const jobs = [
    debt('son', '20', 200),
    debt('b', '10', 500, { odemeGunu: stored('2027-01-05T00:00:00Z') }),
    debt('a', '10', 300),
    debt('iptal', '01', 900, { iptal: true }),
  ];
  const shares = allocateOldestFirst(jobs, 600);
  expect(shares.map((share) => [share.job.id, share.amount])).toEqual([
    ['a', 300],
    ['b', 300],
  ]);
  const payment = {
    method: 'Havale',
    customerName: 'Ece Öz',
    dayForRest: (one: (typeof jobs)[number]) => one.odemeGunu,
  } as const;
  const [, paid, second, partly] = jobPaymentWrites(shares, payment, writingAs(owner));
  expect(paid).toEqual({
    path: 'users/patron/isler/a',
    update: { odenen: plus(300), kalan: 0, odemeGunu: null },
  });
  expect(second).toMatchObject({ set: { isId: 'b', tutar: 300, tarih: now, yontem: 'Havale' } });
  expect(partly).toMatchObject({ update: { kalan: 200, odemeGunu: new Date('2027-01-05T00:00:00Z') } });
});

test.each<[string, object, string | null]>([
  ['changed in words only', { not: 'Salı öder' }, null],
  ['cancelled', { iptal: true }, 'Bu arada iptal edildi; ödeme yazılmadı.'],
  ['lowered', { iscilik: 400 }, 'Borç bu arada değişti; kalan 400 ₺. Ödeme yazılmadı.'],
  ['paid in part', { odenen: 300 }, 'Bu arada ödeme alınmış; kalan 700 ₺. Ödeme yeniden yazılmadı.'],
])('a payment waits for a new decision when its debt was %s', (_, fields, reason) => {
  const debt = (changes = {}) => job.read('a', { iscilik: 1000, ...changes }, now);
  expect(changedDebts([debt()], [debt(fields)])?.replace('\u00a0', ' ') ?? null).toBe(reason);
});

test.each([
  [{ odenen: 300 }, 500, null],
  [{}, 1200, null],
  [{ odenen: 300 }, 1200, 'Bu arada ödeme alınmış; kalan 700 ₺. Ödeme yeniden yazılmadı.'],
  [{ odenen: 700 }, 500, 'Bu arada ödeme alınmış; kalan 300 ₺. Ödeme yeniden yazılmadı.'],
  [{ durum: 'iptal' }, 500, 'Bu satış bu arada iptal edildi; ödeme yazılmadı.'],
  [{ durum: 'revize' }, 500, 'Bu satış bu arada değişti; ödeme yazılmadı. Son hâline bak.'],
])('for a sale of 1000 that is %j by now come %d', (changes, amount, reason) => {
  const sale = (more = {}) => quote.read('q', { durum: 'kabul', iscilik: 1000, ...more }, now);
  expect(changedSale(sale(), sale(changes), amount)?.replace('\u00a0', ' ') ?? null).toBe(reason);
});
