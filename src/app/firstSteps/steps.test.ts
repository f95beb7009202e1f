import { expect, test } from 'vitest';
import { isFirstStepsPeriod } from '#/app/firstSteps/isFirstStepsPeriod';
import { completedFirstSteps, firstStepsForMember } from '#/app/firstSteps/steps';
import { appointment } from '#/model/appointment';
import { type CustomerRecord, customer } from '#/model/customer';
import { readUserProfile } from '#/model/user';
import type { Fields } from '#/model/writes';

const now = new Date('2026-12-31T10:00:00+03:00');
const opened = (time: string) => ({ olusturma: { toDate: () => new Date(`${time}:00+03:00`) } });
const holder = (fields: Fields = {}) => readUserProfile('patron', fields);
const member = (fields: Fields) => readUserProfile('uye', { rol: 'calisan', ...fields });
const team = holder({ isletme: true });

test.each([
  ['an owner after 30 days and 23 hours', holder(opened('2026-11-30T11:00')), undefined, true],
  ['an owner after 31 days', holder(opened('2026-11-30T10:00')), undefined, false],
  ['an owner since nobody knows when', holder(), undefined, false],
  ['an employee since nobody knows when', member({}), team, true],
  ['an employee after 31 days', member(opened('2026-11-30T10:00')), team, false],
  ['the helper of somebody who works alone', member({}), holder(), false],
])('%s', (_, person, business, isNew) => {
  expect(isFirstStepsPeriod(person, business ?? person, now)).toBe(isNew);
});

test('each begins with the steps of his first duty', () => {
  const first = (person: typeof team, business = team) => firstStepsForMember(person, business)[0]?.key;
  expect(first(team)).toBe('patron.ekip');
  expect(first(holder(), holder())).toBe('bireysel.firma');
  expect(first(holder({ rol: 'temsilci' }), holder({ rol: 'temsilci' }))).toBe('temsilci.musteri');
  expect(first(member({ departmanlar: ['usta', 'muhasebe'] }))).toBe('muhasebe.kasa');
  expect(first(member({ departmanlar: ['usta'] }))).toBe('usta.arac');
  expect(first(member({}))).toBeUndefined();
});

test('a step is done by what the records say, and stays done without them', () => {
  const visit = (fields: Fields) => appointment.read('r', fields, now);
  const done = (
    business: typeof team,
    appointments: ReturnType<typeof visit>[],
    stored: string[] = [],
    customers: CustomerRecord[] = [],
  ) =>
    completedFirstSteps(firstStepsForMember(business, business), new Set(stored), {
      userId: 'patron',
      business,
      customers,
      appointments,
      hasStock: false,
      hasQuote: false,
    });
  const withTeam = holder({ isletme: true, ekip: { uye: { ad: 'Elif' } } });
  expect(done(withTeam, [visit({ tur: 'gorusme' }), visit({ durum: 'iptal' })])).toEqual(['patron.ekip']);
  expect(done(team, [visit({ tur: 'kesif' })], ['patron.hedef'])).toEqual(['patron.is', 'patron.hedef']);
  expect(done(holder({ isletme: true, fiyatKdv: 'haric' }), [])).toEqual(['patron.kdv']);
  const served = customer.read('ece', { sonIs: { toDate: () => now } }, now);
  expect(done(team, [], [], [served])).toEqual(['patron.is']);
  const alone = { firmaAdi: 'Kadir Usta', firmaAdres: 'Moda' };
  expect(done(holder(alone), [])).toEqual(['bireysel.firma']);
  expect(done(holder({ ...alone, firmaAdres: ' ' }), [])).toEqual([]);
  expect(done(holder({ ...alone, logo: 'x', firmaAdi: ' ' }), [])).toEqual([]);
});
