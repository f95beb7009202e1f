import { describe, expect, test } from 'vitest';
import { isHeldBack } from '#cloud/local/rules/isHeldBack';
import { now, person, testRules } from '#cloud/rules/testRules';

const withSecondFactor = (uid: string) => person(uid, { firebase: { sign_in_second_factor: 'totp' } });
const admin = withSecondFactor('admin');
const minutesAgo = (minutes: number) => new Date(now.getTime() - minutes * 60_000);
const employee = { rol: 'calisan', isletmeUid: 'b', kullaniciAdi: 'usta', durdu: false };

const cloud = testRules({
  'users/b': { rol: 'usta', isletme: true, ekip: { u: {}, kapali: {}, eski: {}, taze: {} }, sonFormNo: 3 },
  'users/u': employee,
  'users/kapali': { ...employee, durdu: true },
  'users/eski': { ...employee, sifreYenilendi: minutesAgo(0) },
  'users/taze': { ...employee, sifreYenilendi: minutesAgo(0.98) },
  'users/ayrilan': employee,
  'users/admin': { rol: 'admin', durdu: false },
  'users/durmusAdmin': { rol: 'admin', durdu: true },
  'users/satis': { rol: 'satisBirimi' },
  'users/durmusSatis': { rol: 'satisBirimi', durdu: true },
  'users/tek': { rol: 'usta', ekip: { yardimci: {} } },
  'users/yardimci': { ...employee, isletmeUid: 'tek' },
  'users/durmus': { rol: 'usta', durdu: true, ekip: { onun: {} } },
  'users/onun': { ...employee, isletmeUid: 'durmus' },
  'islemGecmisi/e1': { isletmeUid: 'b' },
  'yedekDurum/son': {},
  'gorusmeler/g1': {},
});

describe('the documents of people', () => {
  test.each([
    ['u', 'b', true],
    ['b', 'u', true],
    ['u', 'tek', false],
    ['u', 'kapali', false],
    ['tek', 'u', false],
    // a closed employee learns that he is closed, one whose owner was stopped learns that
    ['kapali', 'kapali', true],
    ['kapali', 'b', true],
    ['onun', 'durmus', true],
    ['durmus', 'durmus', true],
    ['durmus', 'onun', false],
    // taken out of the team, or signed in before the password was renewed
    ['ayrilan', 'b', false],
    ['eski', 'eski', true],
    ['eski', 'b', false],
  ])('%s reads %s: %s', (who, whose, expected) => expect(cloud.reads(who, `users/${whose}`)).toBe(expected));

  test('lists: an owner his staff, administrators all', () => {
    expect(cloud.lists('b', 'users', { isletmeUid: 'b' })).toBe(true);
    expect(cloud.lists('b', 'users')).toBe(false);
    expect(cloud.lists('u', 'users', { isletmeUid: 'b' })).toBe(false);
    expect(cloud.lists(admin, 'users')).toBe(true);
    expect(cloud.lists('admin', 'users')).toBe(false);
    expect(cloud.lists(withSecondFactor('b'), 'users')).toBe(false);
  });

  test('two seconds of difference between sign-in and new password are forgiven', () => {
    expect(cloud.writes('taze', { 'users/b/imzalar/taze': { png: '' } })).toBe(true);
    expect(cloud.writes('eski', { 'users/b/imzalar/eski': { png: '' } })).toBe(false);
  });

  test('who may write again later is told from who may not: his phone keeps what he entered', () => {
    const signature = (who: string) => {
      const business = ['onun', 'durmus'].includes(who) ? 'durmus' : 'b';
      return { [`users/${business}/imzalar/${who}`]: { png: '' } };
    };
    const all = ['u', 'taze', 'kapali', 'eski', 'onun', 'durmus', 'ayrilan', 'yabanci'];
    const refused = all.filter((who) => !cloud.writes(who, signature(who)));
    expect(refused).toEqual(['kapali', 'eski', 'onun', 'durmus', 'ayrilan', 'yabanci']);
    expect(all.filter((who) => isHeldBack(cloud, person(who)))).toEqual(refused.slice(0, 4));
  });

  test.each([
    ['b', 'b', { firmaAdi: 'Akın Klima', sonFormNo: 4 }, true],
    ['b', 'b', { ekip: { yabanci: {} } }, false],
    ['b', 'b', { isletme: false }, false],
    ['b', 'u', { durdu: true }, false],
    ['u', 'u', { departmanlar: ['mudur'] }, false],
    ['u', 'u', { calisanAdi: 'Başka' }, false],
    ['u', 'b', { sonFormNo: 4 }, false],
    ['yardimci', 'tek', { sonFormNo: 4, sonTeklifNo: 1 }, true],
    ['yardimci', 'tek', { sonFormNo: 4, firmaAdi: 'Benim' }, false],
    ['yabanci', 'yabanci', { rol: 'usta', durdu: false }, false],
    ['admin', 'b', { durdu: true }, false],
    [admin, 'b', { durdu: true, meslekler: ['klima'] }, true],
    [admin, 'b', { rol: 'admin' }, false],
    [admin, 'yeni', { rol: 'calisan', isletmeUid: 'b', kullaniciAdi: 'yeni', durdu: false }, true],
    [admin, 'yeni', { rol: 'admin', kullaniciAdi: 'yeni', durdu: false }, false],
    [admin, 'yeni', { rol: 'calisan', isletmeUid: 'b', durdu: false, departmanlar: ['mudur'] }, false],
  ])('%o writes on %s %o: %s', (who, whose, fields, expected) =>
    expect(cloud.writes(who, { [`users/${whose}`]: fields })).toBe(expected),
  );

  test('push tokens are written by their person alone while he may work, and read by nobody', () => {
    const token = { platform: 'android', guncelleme: now, cihaz: 'c1' };
    const writes = (who: string, whose: string, fields: object | null) =>
      cloud.writes(who, { [`users/${whose}/bildirimJetonlari/t`]: fields && { ...token, ...fields } });
    expect([writes('u', 'u', {}), writes('kapali', 'kapali', {})]).toEqual([true, false]);
    // Taking his phone away he may always.
    expect(writes('kapali', 'kapali', null)).toBe(true);
    expect(writes('b', 'u', {})).toBe(false);
    // Whoever made himself a sign-in could fill the disk with them.
    expect(writes('yabanci', 'yabanci', {})).toBe(false);
    for (const more of [{ cihaz: 'x'.repeat(101) }, { platform: ['android'] }, { foto: '' }]) {
      expect(writes('u', 'u', more)).toBe(false);
    }
    expect(cloud.reads('u', 'users/u/bildirimJetonlari/t')).toBe(false);
  });
});

test('receipts are written once, by their person alone, whatever he does here', () => {
  const name = `yazma_${'0a'.repeat(16)}`;
  const writes = (who: string, whose: string, fields: object | null = {}, id = name) =>
    cloud.writes(who, { [`users/${whose}/islenen/${id}`]: fields && { zaman: now, ...fields } });
  for (const who of ['b', 'u', 'tek', 'yardimci', 'satis', 'admin'])
    expect([who, writes(who, who)]).toEqual([who, true]);
  // Whoever was stopped could fill the disk with them, and whoever made himself a sign-in.
  for (const who of ['kapali', 'yabanci']) expect([who, writes(who, who)]).toEqual([who, false]);
  expect([writes('u', 'b'), writes('b', 'u')]).toEqual([false, false]);
  expect(writes('u', 'u', { zaman: minutesAgo(1) })).toBe(false);
  expect(writes('u', 'u', { foto: '' })).toBe(false);
  // The server's own notes lie beside them.
  for (const id of ['istek_1', 'iptal_r1', `${name}a`]) {
    expect([writes('b', 'b', {}, id), cloud.reads('b', `users/b/islenen/${id}`)]).toEqual([false, false]);
  }

  const stored = `users/b/islenen/${name}`;
  expect([cloud.reads('b', stored), cloud.reads('u', stored)]).toEqual([true, false]);
  cloud.put(stored, { zaman: now });
  expect([cloud.reads('b', stored), writes('b', 'b'), writes('b', 'b', null)]).toEqual([true, false, false]);
});

test('top-level collections', () => {
  const readers = (path: string) =>
    [undefined, 'u', 'b', 'satis', 'admin', admin, 'durmusSatis', withSecondFactor('durmusAdmin')]
      .map((who) => (cloud.reads(who, path) ? 'x' : '-'))
      .join('');
  expect({
    surum: readers('ayarlar/surum'),
    baska: readers('ayarlar/anahtar'),
    meslekler: readers('meslekler/klima'),
    gorusmeler: readers('gorusmeler/g1'),
    islemGecmisi: readers('islemGecmisi/e1'),
    yedekDurum: readers('yedekDurum/son'),
    islenen: readers('users/b/islenen/istek'),
    sayaclar: readers('users/b/sayaclar/form'),
  }).toEqual({
    surum: 'xxxxxxxx',
    baska: '--------',
    meslekler: '-xxxxxxx',
    gorusmeler: '---x-x--',
    islemGecmisi: '--x-----',
    yedekDurum: '-----x--',
    islenen: '--------',
    sayaclar: '--------',
  });
  expect(cloud.lists('b', 'islemGecmisi', { isletmeUid: 'b' })).toBe(true);
  expect(cloud.lists('b', 'islemGecmisi')).toBe(false);
  expect(cloud.writes('satis', { 'gorusmeler/g2': { ad: 'Ali' }, 'gorusmeler/g1': null })).toBe(true);
  expect(cloud.writes('b', { 'meslekler/m': { ad: 'Klima' } })).toBe(false);
  expect(cloud.writes(admin, { 'meslekler/m': { ad: 'Klima' } })).toBe(true);
  expect(cloud.writes(admin, { 'yedekDurum/son': {} })).toBe(false);
});
