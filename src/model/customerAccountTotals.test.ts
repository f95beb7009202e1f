import { expect, test } from 'vitest';
import { customerBalance, representativeBalance } from '#/customers/card/customerBalance';
import { customerAccountTotals } from '#/model/customerAccountTotals';
import { job } from '#/model/job';
import { quote } from '#/model/quote';
import { now } from '#/model/samples.test.support';
import type { Fields } from '#/model/writes';

const work = (fields: Fields) => job.read('j', { iscilik: 1000, ...fields }, now);
const sale = (fields: Fields) => quote.read('t', { iscilik: 5000, durum: 'kabul', ...fields }, now);

const jobs = [
  work({ odenen: 400 }),
  work({ odenen: 1200 }),
  // This one was sold: the sale counts, not the job.
  work({ randevuId: 'r1', odenen: 700 }),
  work({ iptal: true, odenen: 300, iadeEdilen: 100 }),
];
const quotes = [
  sale({ randevuId: 'r1', odenen: 2000 }),
  sale({ durum: 'gonderildi' }),
  sale({ durum: 'iptal', odenen: 500, iadeEdilen: 250 }),
];

test('sold work counts once, cancelled work only in the note below', () => {
  expect(customerAccountTotals(jobs, quotes, true)).toEqual({
    total: 7000,
    paid: 3600,
    remaining: 3600,
    salesRemaining: 3000,
    paidOnCancelledJobs: 300,
    paidOnCancelledSales: 750,
    refunded: 350,
  });
  const alone = { total: 3000, remaining: 900, salesRemaining: 0, paidOnCancelledSales: 0, refunded: 100 };
  expect(customerAccountTotals(jobs, quotes, false)).toMatchObject(alone);
});

test('the card speaks of sales where there are some, and stays away where there is nothing', () => {
  const shown = (balance: ReturnType<typeof customerBalance>) =>
    balance &&
    [...balance.tiles.map(({ label, value }) => `${label} ${value}`), balance.note].map((text) =>
      text.replaceAll('\u00a0', ' '),
    );
  expect(shown(customerBalance(jobs, quotes, true))).toEqual([
    'İş ve satış 7.000 ₺',
    'Alınan 3.600 ₺',
    'Kalan 3.600 ₺',
    'Satışta kalan 3.000 ₺ satışın sayfasından alınır · 200 ₺ fazla ödendi, ekstrede bakiyeden düşülür · İptal edilen işe ve satışa alınan ödeme · 1.050 ₺ (bakiyeye girmez) · 350 ₺ iade edildi',
  ]);
  expect(customerBalance([], [sale({ durum: 'gonderildi' })], true)).toBeNull();
  expect(shown(customerBalance([], [sale({ durum: 'iptal', odenen: 500 })], true))?.at(-1)).toBe(
    'İptal edilen satışa alınan ödeme · 500 ₺ (bakiyeye girmez)',
  );
  expect(shown(representativeBalance(quotes))).toEqual([
    '3 teklif 1 satış',
    'Satış 5.000 ₺',
    'Kalan 3.000 ₺',
    '',
  ]);
});
