import { expect, test } from 'vitest';
import {
  businessSettingsWrites,
  effectiveBusinessRecord,
  visibleSettingGroups,
} from '#/model/hiddenSettings';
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

test('who may not see a group of settings gets its defaults', () => {
  const fields = { isletme: true, ciroHedefi: 900, onayEsigi: 700, iban: 'TR1', satinAlmaEsigi: 800 };
  const business = readUserProfile('b', fields);
  const employee = (...departmanlar: string[]) => readUserProfile('u', { rol: 'calisan', departmanlar });
  const seen = (person: typeof business, record = business, hidden = {}) =>
    effectiveBusinessRecord(record, visibleSettingGroups(person, record), hidden);

  expect(seen(business)).toEqual(business);
  expect(seen(employee('usta'))).toMatchObject({
    ciroHedefi: 0,
    onayEsigi: 0,
    iban: '',
    satinAlmaEsigi: 5_000,
  });
  expect(seen(employee('depo'))).toMatchObject({ onayEsigi: 0, satinAlmaEsigi: 800 });
  expect(seen(employee('satis'))).toMatchObject({ ciroHedefi: 0, onayEsigi: 700, satinAlmaEsigi: 5_000 });

  const moved = readUserProfile('b', { ...fields, gizliTasindi: true });
  expect(seen(employee('satis'), moved)).toMatchObject({ onayEsigi: 0, iban: '' });
  expect(seen(employee('satis'), moved, { teklif: { iban: 'TR2' } })).toMatchObject({
    onayEsigi: 0,
    iban: 'TR2',
  });
});
