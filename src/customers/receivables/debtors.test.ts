/*
 * Checks the order, the sums and the wording of debtors on one mixed list of jobs.
 */
import { expect, test } from 'vitest';
import { debtorLines, debtorsOf } from '#/customers/receivables/debtors';
import { job } from '#/model/job';
import { now } from '#/model/samples.test.support';
import type { Fields } from '#/model/writes';

/**
 * Mimics a stored timestamp by its toDate; the fixed offset gives the same instant in whatever
 * time zone the tests run.
 */
const at = (time: string) => ({ toDate: () => new Date(`${time}:00+03:00`) });
/**
 * Labour alone makes up the debt; fields come last and so override the defaults.
 */
const owed = (musteriId: string, iscilik: number, fields: Fields = {}) =>
  job.read('is', { musteriId, iscilik, tarih: at('2026-12-29T10:01'), islemler: ['Montaj'], ...fields }, now);

test('debtors: whose day has come, then who owes most; each with his oldest debt', () => {
  const debtors = debtorsOf(
    [
      owed('large', 9000),
      owed('small', 400),
      owed('several', 300, { tarih: at('2026-12-20T09:00') }),
      owed('due', 10, { odemeGunu: at('2026-12-28T00:00') }),
      owed('several', 500, { tarih: at('2026-12-01T09:00'), odenen: 100 }),
    ],
    now,
  );
  // "several" owes 300 + (500 − 100) = 700, and his age counts from the older job, though it came
  // later in the input.
  expect(debtors.map((debtor) => [debtor.id, debtor.owed, ...debtorLines(debtor, now)])).toEqual([
    ['due', 10, 'Montaj', 'en eskisi 29 Aralık 2026', 'Ödeme 2 gün gecikti'],
    ['large', 9000, 'Montaj', 'en eskisi 29 Aralık 2026'],
    ['several', 700, '2 açık kayıt', 'en eskisi 1 Aralık 2026 (29 gün)'],
    ['small', 400, 'Montaj', 'en eskisi 29 Aralık 2026'],
  ]);
});
