/*
 * Checks who is on the pay list and in which order, whose salary for the past month is missing,
 * and what the status says for a balance. The tests share one business and one set of profiles,
 * read through the models from raw fields as they would be stored.
 */
import { expect, test } from 'vitest';
import { momentAt } from '#/kit/text/calendar';
import { monthKey } from '#/kit/text/dates';
import { payProfile } from '#/model/payProfile';
import { staffMovement } from '#/model/staffMovement';
import { user } from '#/model/user';
import type { Fields } from '#/model/writes';
import {
  defaultPayrollMonth,
  payListStatus,
  payListSubtitle,
  staffPayListEntries,
  unpostedSalaries,
} from '#/payroll/list/payList';

/**
 * The tenth is the last day on which the previous month is still proposed for posting; the last
 * test of the month expects the change on the 11th.
 */
const now = momentAt(2026, 12, 10, 10);
/**
 * Has a toDate method, as a stored timestamp does.
 */
const since = (month: number) => ({ toDate: () => momentAt(2026, month, 3) });
/**
 * "depo" has no profile below, so the list has to make an empty one for him.
 */
const business = user.read(
  'patron',
  {
    ekip: {
      usta: { ad: 'Hasan', tarih: since(3), departmanlar: ['usta'] },
      ofis: { ad: 'Çiğdem', tarih: since(12), departmanlar: ['ofis'] },
      depo: { ad: 'Can' },
    },
  },
  now,
);
const profile = (id: string, fields: Fields) => payProfile.read(id, { maas: 30_000, ...fields }, now);
/**
 * "eski" is neither in the team nor marked as without a sign-in, and so counts as gone though his
 * profile doesn't say it.
 */
const profiles = [
  profile('usta', { ad: 'Hasan' }),
  profile('ofis', { ad: 'Çiğdem' }),
  profile('k_cay', { ad: 'Ayşe' }),
  profile('k_yeni', { ad: 'Zeki', tarih: since(12) }),
  profile('eski', { ad: 'Bora' }),
];

test('the list has the team, those without a sign-in, and last who has left', () => {
  const listed = staffPayListEntries(business, profiles, now);
  // Brackets stand for people who are no longer active.
  expect(listed.map(({ ad, aktif }) => (aktif ? ad : `(${ad})`))).toEqual([
    'Ayşe',
    'Can',
    'Çiğdem',
    'Hasan',
    'Zeki',
    '(Bora)',
  ]);
  // The money texts hold non-breaking spaces, which would make the comparison with plain ones
  // fail.
  const texts = listed.map((one) => payListSubtitle(one, business).replaceAll('\u00a0', ' '));
  expect(texts[0]).toBe('Uygulamada hesabı yok · Maaşlı · aylık net maaş 30.000 ₺');
  // Without duties and without an arrangement nothing is left to say about Can.
  expect(texts[1]).toBe('');
});

test('a salary is missed where one was due and none stands', () => {
  const missing = (...posted: Fields[]) =>
    unpostedSalaries(
      now,
      business,
      posted.map((one) => staffMovement.read('m', { tur: 'maas', donem: '2026-11', ...one }, now)),
      profiles,
    ).map(({ id }) => id);
  // The office and "k_yeni" began in December, and "eski" is gone.
  expect(missing()).toEqual(['usta', 'k_cay']);
  // A cancelled salary counts as none, so "k_cay" is still missing.
  expect(missing({ kisiUid: 'usta' }, { kisiUid: 'k_cay', iptal: true })).toEqual(['k_cay']);
  expect(monthKey(defaultPayrollMonth(now))).toBe('2026-11');
  expect(monthKey(defaultPayrollMonth(momentAt(2026, 12, 11)))).toBe('2026-12');
});

// The two last rows show that having left comes before the balance: an open sum of 750 is then
// named without "Alacağı".
test.each([
  [{}, 12_500, 'Alacağı 12.500 ₺'],
  [{}, 0, 'Alacağı yok'],
  [{}, -300, 'Fazla ödeme 300 ₺'],
  [{ maas: 0 }, 500, 'Ücret şekli seçilmedi'],
  [{ aktif: false }, 0, 'Ayrıldı'],
  [{ aktif: false }, 750, 'Ayrıldı · 750 ₺'],
])('with %o and a balance of %i it says "%s"', (fields, balance, text) => {
  expect(payListStatus(profile('x', fields), balance).text.replaceAll('\u00a0', ' ')).toBe(text);
});
