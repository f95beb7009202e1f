import { expect, test } from 'vitest';
import { stored } from '#/model/samples.test.support';
import { readUserProfile, sameUser, userSettingsToMap, withSettings } from '#/model/user';

test('an empty document reads as a one-person business with the usual limits', () => {
  expect(readUserProfile('u', {})).toMatchObject({
    rol: 'usta',
    logo: null,
    ekip: {},
    formSartlarGoster: true,
    cikisEsigi: 10_000,
    sayimEsigi: 1_000,
    satinAlmaEsigi: 5_000,
    marjUyari: 15,
    mudurIndirimSiniri: 10,
    primKurali: { tur: 'toplam', oran: 0, hedef: 0 },
  });
});

test.each([
  ['cikisEsigi', -5, 10_000],
  ['cikisEsigi', 0, 0],
  ['sayimEsigi', 0, 1_000],
  ['satinAlmaEsigi', -1, 5_000],
  ['marjUyari', 120, 90],
  ['mudurIndirimSiniri', -3, 0],
  ['onayEsigi', 1e12, 2 ** 31],
  ['fiyatKdv', 'Dahil', ''],
  ['rol', 5, 'usta'],
  ['logo', '', null],
  ['primKurali', { tur: 'x', oran: 250, hedef: -1 }, { tur: 'toplam', oran: 200, hedef: 0 }],
  ['ekip', { a: 3 }, { a: { ad: '', tarih: null, departmanlar: [], randevuVerir: false, durdu: false } }],
  ['hizmetFiyatlari', [{ ad: 'Montaj', birim: '' }, 4], [{ ad: 'Montaj', birim: 'iş', fiyat: 0 }]],
] as const)('%s stored as %j reads as %j', (key, value, expected) => {
  expect(readUserProfile('u', { [key]: value })[key]).toEqual(expected);
});

test('only what says something new counts as a change', () => {
  const member = { ad: 'Ali', departmanlar: ['usta'], tarih: stored('2026-01-01T00:00:00Z') };
  const one = readUserProfile('u', { ekip: { a: member } });
  const later = { ...member, tarih: stored('2026-05-01T00:00:00Z') };
  expect(sameUser(one, readUserProfile('u', { ekip: { a: later } }))).toBe(true);
  for (const departmanlar of [[], ['depo']]) {
    expect(sameUser(one, readUserProfile('u', { ekip: { a: { ...member, departmanlar } } }))).toBe(false);
  }
  expect(sameUser(one, readUserProfile('u', { ekip: { a: member, b: member } }))).toBe(false);
});

test('settings missing in the map fall back to their defaults, not to the old value', () => {
  const business = readUserProfile('u', { marjUyari: 40, iban: 'TR1', firmaAdi: 'Kutup' });
  expect(withSettings(business, { ciroHedefi: 5 })).toMatchObject({
    ciroHedefi: 5,
    marjUyari: 15,
    iban: '',
    firmaAdi: 'Kutup',
  });
  expect(withSettings(business, userSettingsToMap(business))).toEqual(business);
});
