import { expect, test } from 'vitest';
import {
  clashText,
  findClashingAppointment,
  findScheduleConflict,
  firstFreeHour,
  proposedHour,
} from '#/jobs/editor/appointmentTimes';
import { addDays } from '#/kit/text/calendar';
import { formatTimeHm } from '#/kit/text/dates';
import { appointment } from '#/model/appointment';

const at = (time: string) => new Date(`2026-12-31T${time}:00+03:00`);
const visit = (time: string, sure: number, atananUid: string | null, fields: object = {}) =>
  appointment.read(
    time,
    { zaman: { toDate: () => at(time) }, sure, atananUid, musteriAd: 'Ece Öz', ...fields },
    at('08:00'),
  );
const hasan = visit('09:30', 60, 'hasan');

test.each([
  ['the hour before runs into it', '09:00', 60, 'hasan', true, '09:30'],
  ['one ends as it begins', '08:00', 90, 'hasan', true, undefined],
  ['one begins as it ends', '10:30', 60, 'hasan', true, undefined],
  ['a colleague is free', '09:30', 60, 'emre', true, undefined],
  ['nobody was chosen in a team', '09:30', 60, null, true, undefined],
  ['nobody was chosen by whoever works alone', '09:30', 60, null, false, '09:30'],
  ['alone, with work that everybody sees', '13:30', 60, 'hasan', false, '13:00'],
  ['no duration counts as an hour', '10:00', 0, 'hasan', true, '09:30'],
])('clashes: %s', (_, start, minutes, assigneeUid, onlyOwnWork, expected) => {
  const visits = [hasan, visit('13:00', 0, null)];
  const slot = { start: at(start), minutes, assigneeUid, onlyOwnWork };
  expect(findClashingAppointment(visits, slot)?.id).toBe(expected);
});

test.each([
  ['the morning is free', '07:00', 'emre', 60, 8],
  ['his morning isn’t', '08:10', 'hasan', 60, 11],
  ['a short job fits in before', '08:59', 'hasan', 30, 9],
  ['the last hour of the day', '18:20', 'hasan', 60, 19],
  ['the day is over', '19:01', 'hasan', 60, undefined],
  ['he is busy to the end', '17:30', 'burak', 60, undefined],
])('first free hour: %s', (_, now, assigneeUid, minutes, expected) => {
  const visits = [hasan, visit('17:00', 240, 'burak')];
  expect(firstFreeHour(visits, { day: at('00:00'), now: at(now), assigneeUid, minutes })).toBe(expected);
});

test.each([
  ['acil', 'today', '09:31', 10],
  ['acil', 'today', '03:10', 4],
  ['acil', 'today', '22:59', 23],
  ['acil', 'today', '23:01', undefined],
  ['acil', 'tomorrow', '09:31', 8],
  ['normal', 'today', '09:31', 12],
  ['planli', 'today', '03:10', 12],
] as const)('to who is busy until noon goes %s work of %s, given at %s', (priority, day, now, expected) => {
  const question = { day: at('00:00'), now: at(now), assigneeUid: 'hasan', minutes: 60 };
  if (day === 'tomorrow') question.day = addDays(question.day, 1);
  expect(proposedHour([visit('08:00', 240, 'hasan')], question, priority)).toBe(expected);
});

test.each([
  ['on the way since the morning', { durum: 'yolda', yolaCikis: '10:00' }, '10:30', '10:00'],
  ['begun hours early', { durum: 'basladi', yolaCikis: '09:40', baslama: '10:00' }, '10:30', '10:00'],
  ['free again after it', { durum: 'basladi', baslama: '10:00' }, '11:00', undefined],
  ['its own hour is free once it is begun', { durum: 'basladi', baslama: '10:00' }, '16:30', undefined],
  ['its own hour stays taken on the way', { durum: 'yolda', yolaCikis: '10:00' }, '16:30', '16:00'],
  ['begun an hour late', { durum: 'basladi', baslama: '17:00' }, '17:30', '17:00'],
  ['a few minutes late', { durum: 'basladi', baslama: '16:10' }, '17:00', undefined],
  ['finished', { durum: 'tamam', baslama: '10:00' }, '10:30', undefined],
])('a job of 16:00 %s', (_, { durum, ...times }, start, expected) => {
  const begun = Object.fromEntries(
    Object.entries(times).map(([key, time]) => [key, { toDate: () => at(time) }]),
  );
  const job = visit('16:00', 60, 'hasan', { durum, ...begun });
  const { clash } = findScheduleConflict([job], 'hasan', { start: at(start), minutes: 30 });
  expect(clash && formatTimeHm(clash.zaman)).toBe(expected);
});

test('a technician’s load counts his work of the day, and only what is still to be done clashes', () => {
  const visits = [
    hasan,
    visit('11:00', 60, 'hasan', { durum: 'tamam' }),
    visit('12:00', 60, 'hasan', { tur: 'gorusme' }),
    visit('13:00', 60, 'emre'),
  ];
  const loadAt = (time: string) => findScheduleConflict(visits, 'hasan', { start: at(time), minutes: 60 });
  expect(loadAt('09:00')).toEqual({ count: 2, clash: hasan });
  expect(loadAt('11:00')).toEqual({ count: 2, clash: undefined });
});

test('a clash names the customer, in a team also the technician', () => {
  const other = visit('09:30', 90, 'hasan', { atananAd: 'Hasan Çelik' });
  expect(clashText(other, true)).toBe('Bu saatte başka iş var: 09:30 Ece Öz · Hasan Çelik (1,5 sa)');
  expect(clashText(other, false)).toBe('Bu saatte başka iş var: 09:30 Ece Öz (1,5 sa)');
});
