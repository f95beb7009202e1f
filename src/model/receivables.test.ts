import { expect, test } from 'vitest';
import { momentAt } from '#/kit/text/calendar';
import { job } from '#/model/job';
import { quote } from '#/model/quote';
import {
  mostToPay,
  openReceivables,
  outstandingOnJobs,
  outstandingOnSales,
  paymentDueLabel,
  quoteOverpaid,
  quoteOwed,
  quoteRestText,
} from '#/model/receivables';
import { now, plain } from '#/model/samples.test.support';

test("a sale's money is owed once: on the sale in a business with a team, else on the job", () => {
  const jobs = [
    job.read('of the sale', { iscilik: 100, randevuId: 'r1' }, now),
    job.read('alone', { iscilik: 70 }, now),
    job.read('with a visit that nobody sold', { iscilik: 30, randevuId: 'r9' }, now),
    job.read('cancelled', { iscilik: 70, iptal: true }, now),
  ];
  const sales = [
    quote.read('paid', { durum: 'kabul', iscilik: 50, odenen: 50 }, now),
    quote.read('open', { durum: 'kabul', iscilik: 100, odenen: 99, randevuId: 'r1' }, now),
  ];
  const business = openReceivables(jobs, sales, true);
  expect(business.jobs.map((one) => one.id)).toEqual(['alone', 'with a visit that nobody sold']);
  expect(business.sales.map((one) => one.id)).toEqual(['open']);
  expect([outstandingOnJobs(business), outstandingOnSales(business)]).toEqual([100, 1]);
  const single = openReceivables(jobs, sales, false);
  expect([outstandingOnJobs(single), single.sales.length]).toEqual([200, 0]);
});

const invoice = { faturaNo: 'A1', faturaKdv: 200 };
test.each([
  ['not asked for yet', {}, 1000, 'kalan 1.000 ₺', 1200, 0],
  ['not asked for yet, a part being paid', { odenen: 600 }, 1000, 'kalan 400 ₺', 600, 0],
  ['paid ahead', { odenen: 1200 }, 1200, 'KDV dahil kalan 0 ₺', 0, 0],
  ['paid ahead and more', { odenen: 1250 }, 1200, 'KDV dahil kalan 0 ₺', 0, 50],
  ['on its invoice', invoice, 1200, 'KDV dahil kalan 1.200 ₺', 1200, 0],
  [
    'on its invoice, the price being paid',
    { ...invoice, odenen: 1000 },
    1200,
    'KDV dahil kalan 200 ₺',
    200,
    0,
  ],
  ['on its invoice, paid ahead', { ...invoice, odenen: 1200 }, 1200, 'KDV dahil kalan 0 ₺', 0, 0],
  ['a debt of its own, from before', { faturaNo: 'A1', odenen: 1000 }, 1000, 'kalan 0 ₺', 0, 0],
  ['in the price', { fiyatKdv: 'dahil', odenen: 1200 }, 1000, 'kalan 0 ₺', 0, 200],
  ['as the firm has chosen since', { fiyatKdv: '' }, 1000, 'kalan 1.000 ₺', 1200, 0],
])('a sale of 1.000 ₺ whose VAT is %s', (_, fields, owed, rest, most, overpaid) => {
  const sale = quote.read('t', { durum: 'kabul', iscilik: 1000, fiyatKdv: 'haric', ...fields }, now);
  expect([quoteOwed(sale), plain(quoteRestText(sale)), quoteOverpaid(sale)]).toEqual([owed, rest, overpaid]);
  expect(mostToPay(sale, { fiyatKdv: 'haric' })).toBe(most);
});

test('the label counts days to the payment', () => {
  const labels = [-2, 0, 1, 5].map((days) => paymentDueLabel(momentAt(2026, 12, 30 + days), now));
  expect(labels).toEqual(['Ödeme 2 gün gecikti', 'Ödeme bugün', 'Ödeme yarın', 'Ödeme günü 4 Ocak']);
});
