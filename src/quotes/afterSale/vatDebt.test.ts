import { expect, test, vi } from 'vitest';
import { quote } from '#/model/quote';
import { now } from '#/model/samples.test.support';
import { readUserProfile } from '#/model/user';
import type { Fields } from '#/model/writes';
import { vatDebtWithInvoice } from '#/quotes/afterSale/vatDebt';

vi.mock('#/data/query', () => ({}));

const business = readUserProfile('patron', { isletme: true, fiyatKdv: 'haric' });

test('with the first invoice of a sale without VAT, the VAT is owed', () => {
  const debt = (fields: Fields, invoiceNumber?: string) =>
    vatDebtWithInvoice(
      quote.read('t', { no: 782, iscilik: 64_270, ...fields }, now),
      invoiceNumber,
      business,
      now,
    );
  const debts = [
    debt({}, 'A1'),
    debt({}),
    debt({}, ''),
    debt({ faturaNo: 'A0' }, 'A1'),
    debt({ fiyatKdv: 'dahil' }, 'A1'),
  ];
  expect(debts[0]).toMatchObject({ id: 'kdv_t', iscilik: 12_854, not: 'KDV · T-0782', cari: true });
  expect(debts.slice(1)).toEqual([undefined, undefined, undefined, undefined]);
});
