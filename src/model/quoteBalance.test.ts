import { expect, test } from 'vitest';
import { quote } from '#/model/quote';
import { mostToPay, quoteOverpaid, quoteOwed, quoteRestText } from '#/model/quoteBalance';
import { now, plain } from '#/model/samples.test.support';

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
