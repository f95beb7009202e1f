import { expect, test } from 'vitest';
import { dayOverview } from '#/app/today/day';
import { daySentence, greetingWithFirstName } from '#/app/today/dayTexts';
import { appointment } from '#/model/appointment';
import { readUserProfile } from '#/model/user';
import type { Fields } from '#/model/writes';

const now = new Date('2026-12-30T10:00:00+03:00');
const closed = { toDate: () => now };
const visit = (id: string, time: string, fields: Fields = {}) =>
  appointment.read(id, { zaman: { toDate: () => new Date(`2026-12-${time}:00+03:00`) }, ...fields }, now);
const visits = [
  visit('older', '28T09:00'),
  visit('late today', '30T23:30', { atananUid: 'uye', durum: 'yolda' }),
  visit('early today', '30T00:10', { atananUid: 'usta', durum: 'tamam', kapanis: closed }),
  visit('cancelled', '30T12:00', { durum: 'iptal' }),
  visit('tomorrow', '31T00:00'),
];

const owner = (fields: Fields) => readUserProfile('patron', fields);
const team = owner({ isletme: true, ekip: { uye: {}, usta: {} } });
const alone = owner({ ekip: { uye: {} } });
const member = (...departmanlar: string[]) =>
  readUserProfile('uye', { rol: 'calisan', isletmeUid: 'patron', departmanlar });

function homeOf(person: ReturnType<typeof owner>, business: ReturnType<typeof owner>, openRequests = 0) {
  const day = dayOverview(visits, { person, business }, now);
  return {
    today: day.today.map(({ id }) => id),
    unclosed: day.unclosed.length,
    current: day.current?.id,
    says: daySentence({ person, business }, day, openRequests),
  };
}

test('the day of each role', () => {
  const today = ['early today', 'late today'];
  const says = 'Bugün 2 işin var, 1 tanesi kapandı.';
  expect(homeOf(team, team)).toEqual({ today, unclosed: 1, current: undefined, says });
  expect(homeOf(alone, alone)).toMatchObject({ unclosed: 1, current: undefined, says });
  expect(homeOf(member('satis'), team)).toMatchObject({ unclosed: 0, current: 'late today', says });
  // Without a team, an employee sees his own work and what nobody has.
  expect(homeOf(member(), alone)).toMatchObject({ today: ['late today'], says: 'Bugün 1 işin var.' });
  expect(homeOf(member('depo'), team)).toMatchObject({ unclosed: 0, says: 'Bekleyen malzeme talebi yok.' });
  expect(homeOf(member('depo'), team, 3).says).toBe('3 depo işi bekliyor.');
  expect(homeOf(member('muhasebe'), team).says).toBe('Kolay gelsin.');
  expect(homeOf(member(), team).says).toBe('Departmanın seçilmemiş; patronundan iste.');
});

test('the work that the owner does himself is at hand', () => {
  const own = [visit('own', '30T09:00', { durum: 'basladi', atananUid: 'patron' })];
  expect(dayOverview(own, { person: team, business: team }, now).current?.id).toBe('own');
  expect(dayOverview([], { person: team, business: team }, now).current).toBeUndefined();
});

test.each([
  ['  ışıl kaya', 'Günaydın, Işıl'],
  ['ilker', 'Günaydın, İlker'],
  [' ', 'Günaydın'],
])('%s is greeted', (name, greeting) => {
  expect(greetingWithFirstName(now, name)).toBe(greeting);
});
