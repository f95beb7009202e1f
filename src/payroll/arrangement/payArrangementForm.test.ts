import { expect, test } from 'vitest';
import { repositoryFor } from '#/data/repositoryFor.test.support';
import { payProfile } from '#/model/payProfile';
import { owner } from '#/model/samples.test.support';
import { removed } from '#/model/writes';
import { payProfileWrite } from '#/payroll/arrangement/editPayArrangement';
import {
  changesPay,
  type PayArrangementForm,
  payArrangementFormOf,
  payProfileOf,
  validatePayArrangement,
} from '#/payroll/arrangement/payArrangementForm';

const stored = payProfile.read(
  'satis',
  { ad: 'Burak', maas: 32_000, gun: 5, not: 'yarım gün', sekil: 'maasPrim', primOrani: 2.25 },
  new Date(),
);
const question = { id: 'satis', name: 'Burak Tan', stored };
const form = payArrangementFormOf(question);
const saved = (changes: Partial<PayArrangementForm>) => payProfileOf({ ...form, ...changes }, question);

test('what is saved unchanged stays as it was; another scheme takes only what belongs to it', () => {
  expect(saved({})).toEqual(stored);
  expect(saved({ scheme: 'maasli', salary: '25.000,60' })).toMatchObject({ maas: 25_001, primOrani: 0 });
  expect(saved({ scheme: 'isBasi' })).toMatchObject({ maas: 32_000, sekil: 'isBasi' });
  expect(payArrangementFormOf({ id: 'a', name: 'Ada', sells: true }).scheme).toBe('maasPrim');
});

test('a raise of the accountant survives the owner, who had the same arrangement open', () => {
  const write = payProfileWrite(repositoryFor(owner), saved({ payDay: 9, commissionRate: '' }), stored);
  expect(write).toMatchObject({ merge: { ad: 'Burak', gun: 9, primOrani: removed } });
  expect(write).not.toHaveProperty('merge.maas');
});

test('only another amount or scheme is a change of pay, and only for who had one', () => {
  const changing = (changes: Partial<PayArrangementForm>) => changesPay({ ...form, ...changes }, question);
  expect([{}, { payDay: 9 }, { worksHere: false }, { salary: '32000' }].map(changing)).not.toContain(true);
  const others = [
    { salary: '40.000' },
    { commissionRate: '' },
    { scheme: 'maasli' },
    { scheme: 'isBasi' },
  ] as const;
  expect(others.map(changing)).not.toContain(false);

  const nothingAgreed = {
    ...question,
    sells: true,
    stored: payProfile.read('satis', { ad: 'Burak' }, new Date()),
  };
  expect(changesPay({ ...form, salary: '1' }, nothingAgreed)).toBe(false);
  // A rate left over from an earlier scheme counts for nothing.
  const fixed = { ...question, stored: { ...stored, sekil: 'maasli' } as const };
  expect(changesPay(payArrangementFormOf(fixed), fixed)).toBe(false);
});

test.each([
  [{ scheme: '' }, 'Ücret şeklini seç.'],
  [{ name: ' ' }, 'Adı yaz.'],
  [{ salary: '0,40' }, 'Aylık net maaşı yaz.'],
  [{ commissionRate: '100,1' }, 'Oran 0 ile 100 arasında olmalı.'],
  [{ commissionRate: '12,5' }, undefined],
  [{ commissionRate: '' }, undefined],
  [{ scheme: 'isBasi', salary: '' }, undefined],
] as [Partial<PayArrangementForm>, string | undefined][])('%o: %s', (changes, problem) => {
  expect(validatePayArrangement({ ...form, ...changes }, true)).toBe(problem);
});
