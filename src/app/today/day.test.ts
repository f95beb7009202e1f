/*
 * Checks which appointments a home shows, what counts as the current work, and the sentences made
 * from that. One set of visits is looked at by an owner and by an employee, so the differences
 * come from the viewer alone.
 */
import { expect, test } from 'vitest';
import { dayOverview } from '#/app/today/day';
import { daySentence, greetingWithFirstName } from '#/app/today/dayTexts';
import { appointment } from '#/model/appointment';
import { member, now } from '#/model/samples.test.support';
import { readUserProfile } from '#/model/user';
import type { Fields } from '#/model/writes';

const closed = { toDate: () => now };
const visit = (id: string, time: string, fields: Fields = {}) =>
  appointment.read(id, { zaman: { toDate: () => new Date(`2026-12-${time}:00+03:00`) }, ...fields }, now);
/**
 * The late visit stands before the early one, so the expected order proves the sorting. 00:10 at
 * +03:00 is still the 29th in UTC, so days must be cut by Turkish time.
 */
const visits = [
  visit('older', '28T09:00'),
  visit('late today', '30T23:30', { atananUid: 'uye', durum: 'yolda' }),
  visit('early today', '30T00:10', { atananUid: 'usta', durum: 'tamam', kapanis: closed }),
  visit('cancelled', '30T12:00', { durum: 'iptal' }),
  visit('tomorrow', '31T00:00'),
];

const owner = (fields: Fields) => readUserProfile('patron', fields);
const team = owner({ isletme: true });
const alone = owner({ ekip: { uye: {} } });

function homeOf(person: ReturnType<typeof owner>, business = alone, shown = visits) {
  const day = dayOverview(shown, { person, business }, now);
  return {
    today: day.today.map(({ id }) => id),
    unclosed: day.unclosed.length,
    current: day.current?.id,
    says: daySentence({ person, business }, day, 0),
  };
}

test('the day without a team: the owner sees all of it, an employee his own work and what nobody has', () => {
  // The visit on its way belongs to 'uye', who is in the owner's ekip, so the owner has no current
  // work.
  expect(homeOf(alone)).toEqual({
    today: ['early today', 'late today'],
    unclosed: 1,
    current: undefined,
    says: 'Bugün 2 işin var, 1 tanesi kapandı.',
  });
  // 'early today' falls away because it is assigned to 'usta'; 'older' has no assignee and so
  // still counts as unclosed.
  expect(homeOf(member())).toEqual({
    today: ['late today'],
    unclosed: 1,
    current: 'late today',
    says: 'Bugün 1 işin var.',
  });
  // 'patron' is not a key of ekip, so a started visit of his counts as the owner's own.
  const own = visit('own', '30T09:00', { durum: 'basladi', atananUid: 'patron' });
  expect(homeOf(alone, alone, [...visits, own]).current).toBe('own');
});

test.each([
  ['Bekleyen malzeme talebi yok.', ['depo'], 0],
  ['3 depo işi bekliyor.', ['depo', 'muhasebe'], 3],
  ['Kolay gelsin.', ['muhasebe'], 3],
  ['Departmanın seçilmemiş; patronundan iste.', [], 0],
])('%s', (says, duties, openRequests) => {
  // The empty day makes no difference: with isletme set, the sentence comes from the duties and
  // the open requests.
  const viewer = { person: member(...duties), business: team };
  expect(daySentence(viewer, dayOverview([], viewer, now), openRequests)).toBe(says);
});

test.each([
  ['  ışıl kaya', 'Günaydın, Işıl'],
  ['ilker', 'Günaydın, İlker'],
  [' ', 'Günaydın'],
])('%s is greeted', (name, greeting) => {
  expect(greetingWithFirstName(now, name)).toBe(greeting);
});
