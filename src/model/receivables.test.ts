import { expect, test } from 'vitest';
import { momentAt } from '#/kit/text/calendar';
import { job } from '#/model/job';
import { quote } from '#/model/quote';
import { openReceivables, outstandingOnJobs, outstandingOnSales, paymentDueLabel } from '#/model/receivables';
import { now } from '#/model/samples.test.support';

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

test('the label counts days to the payment', () => {
  const labels = [-2, 0, 1, 5].map((days) => paymentDueLabel(momentAt(2026, 12, 30 + days), now));
  expect(labels).toEqual(['Ödeme 2 gün gecikti', 'Ödeme bugün', 'Ödeme yarın', 'Ödeme günü 4 Ocak']);
});
