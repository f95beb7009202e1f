import { expect, test } from 'vitest';
import { debtFromForm, debtProblem, formOfDebt } from '#/jobs/debt/customerDebt';
import { job } from '#/model/job';

const now = new Date('2026-12-30T09:00:00Z');
const debt = job.read('b', { cari: true, iscilik: 1000, odenen: 400, yapan: 'Nermin', not: 'Devir' }, now);

test('a debt never falls below what was paid on it, and keeps its payments and its author', () => {
  const form = formOfDebt({ debt }, now);
  expect(form).toMatchObject({ amountText: '1.000', description: 'Devir' });
  expect(debtProblem({ ...form, amountText: '399' }, debt)).toBe(
    'Bu borca 400\u00a0₺ ödeme alınmış; tutar bundan az olamaz.',
  );
  expect(debtProblem({ ...form, amountText: '400' }, debt)).toBeNull();
  expect(debtProblem({ ...form, amountText: '' })).toBe('Borç tutarını yaz.');
  const keys = { id: 'b', customerId: 'ece', now };
  expect(debtFromForm({ ...form, amountText: '400' }, debt, keys)).toMatchObject({
    id: 'b',
    musteriId: 'ece',
    iscilik: 400,
    odenen: 400,
    yapan: 'Nermin',
    cari: true,
  });
});
