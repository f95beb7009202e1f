import { expect, test } from 'vitest';
import {
  appointmentsForPlanSection,
  carriedOverJobsHeading,
  openAppointmentsBeforeDay,
} from '#/jobs/earlierAppointments';
import { appointment } from '#/model/appointment';
import { user } from '#/model/user';

const today = new Date('2026-12-30T09:00:00+03:00');
const visit = (id: string, day: string, fields: object = {}) =>
  appointment.read(
    id,
    { zaman: { toDate: () => new Date(`${day}T10:00:00+03:00`) }, atananUid: 'usta', ...fields },
    today,
  );
const closed = { kapanis: { toDate: () => today } };
const visits = [
  visit('today', '2026-12-30'),
  visit('yesterday', '2026-12-29'),
  visit('stuck on the way', '2026-12-21', { durum: 'yolda' }),
  visit('closed', '2026-12-29', closed),
  visit('cancelled', '2026-12-29', { durum: 'iptal' }),
  visit('meeting', '2026-12-29', { tur: 'gorusme' }),
  visit('finished', '2026-12-28', { durum: 'tamam' }),
  visit('finished yesterday', '2026-12-29', { durum: 'tamam' }),
  visit('finished long ago', '2026-11-28', { durum: 'tamam' }),
];
const ids = (found: readonly { id: string }[]) => found.map(({ id }) => id);

test('what earlier days have left to do, the latest first', () => {
  const open = openAppointmentsBeforeDay(visits, today);
  expect(ids(open)).toEqual(['yesterday', 'stuck on the way']);
  expect(carriedOverJobsHeading(open, today)).toBe('Önceki günlerden 2 açık iş');
  expect(carriedOverJobsHeading(open.slice(0, 1), today)).toBe('Dünden 1 açık iş');
});

test('for a month, whoever nobody goes to and whoever is in a hurry stand above all others', () => {
  const forgotten = [
    visit('urgent once', '2026-11-29', { oncelik: 'acil' }),
    visit('urgent', '2026-11-30', { oncelik: 'acil' }),
    visit('nobody’s', '2026-12-02', { atananUid: null }),
  ];
  expect(ids(openAppointmentsBeforeDay([...forgotten, ...visits], today))).toEqual([
    'nobody’s',
    'urgent',
    'yesterday',
    'stuck on the way',
    'urgent once',
  ]);
  const ofOne = forgotten.map((one) => ({ ...one, atananUid: null }));
  const alone = user.read('patron', {}, today);
  expect(ids(appointmentsForPlanSection(ofOne, today, alone))).toEqual(['urgent', 'nobody’s', 'urgent once']);
});

test.each([
  ['a team', { isletme: true }, ['yesterday', 'stuck on the way']],
  ['whoever works alone', {}, ['yesterday', 'stuck on the way', 'finished yesterday', 'finished']],
  ['a sales representative', { rol: 'temsilci' }, []],
])('the plan of %s', (_, profile, expected) => {
  expect(ids(appointmentsForPlanSection(visits, today, user.read('patron', profile, today)))).toEqual(
    expected,
  );
});
