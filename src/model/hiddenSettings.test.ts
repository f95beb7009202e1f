import { expect, test } from 'vitest';
import { businessSettingsWrites } from '#/model/hiddenSettings';
import { readUserProfile } from '#/model/user';

const changes = { onayEsigi: 5000, firmaAdi: 'Poyraz', iban: '', marjUyari: 20 };
const business = (gizliTasindi: boolean) => readUserProfile('poyraz', { gizliTasindi });
const groups = [
  { path: 'users/poyraz/gizli/teklif', merge: { onayEsigi: 5000, iban: '' } },
  { path: 'users/poyraz/gizli/sahip', merge: { marjUyari: 20 } },
];

test('what staff may not see is saved in its group, and on the business only until the groups count', () => {
  expect(businessSettingsWrites(business(true), changes)).toEqual([
    { path: 'users/poyraz', update: { firmaAdi: 'Poyraz' } },
    ...groups,
  ]);
  expect(businessSettingsWrites(business(false), changes)).toEqual([
    { path: 'users/poyraz', update: changes },
    ...groups,
  ]);
});

test('nothing else is written than what was changed', () => {
  expect(businessSettingsWrites(business(true), { iban: '' })).toHaveLength(1);
  expect(businessSettingsWrites(business(false), {})).toEqual([]);
});
