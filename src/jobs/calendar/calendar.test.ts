import { describe, expect, test } from 'vitest';
import {
  appointmentsOfDay,
  daysWithAppointments,
  noAppointmentsText,
  openAppointmentsNext7DaysText,
} from '#/jobs/calendar/calendarDays';
import { monthGridRange, partBeforeYesterday, weekRange } from '#/jobs/calendar/daySpans';
import { scheduleRowTexts, shortAddressPart } from '#/jobs/calendar/scheduleRowTexts';
import { formatDateDdMmYyyy } from '#/kit/text/dates';
import { appointment } from '#/model/appointment';
import { customer } from '#/model/customer';
import { user } from '#/model/user';

const at = (text: string) => new Date(`${text}+03:00`);
const day = (text: string) => at(`${text}T00:00`);
const today = day('2026-12-30');
const visit = (id: string, zaman: string, fields: object = {}) =>
  appointment.read(id, { durum: 'bekliyor', ...fields, zaman: { toDate: () => at(zaman) } }, today);
const ids = (found: { id: string }[]) => found.map((one) => one.id);
const heldMeeting = { tur: 'gorusme', durum: 'tamam' };

test.each([
  ['begins on a Monday', '2027-02-14', '01.02.2027', '01.03.2027'],
  ['begins on a Sunday', '2026-11-30', '26.10.2026', '07.12.2026'],
  ['ends on a Sunday', '2027-01-31', '28.12.2026', '01.02.2027'],
])('the weeks of a month that %s', (_, shown, first, end) => {
  const span = monthGridRange(day(shown));
  expect([span.start, span.end].map(formatDateDdMmYyyy)).toEqual([first, end]);
});

test.each([
  ['this week, whose Monday is no longer in the shared list', weekRange(today), '28.12.2026', '29.12.2026'],
  ['last week', weekRange(day('2026-12-27')), '21.12.2026', '28.12.2026'],
  ['next week', weekRange(day('2027-01-04')), undefined, undefined],
  ['this month', monthGridRange(today), '30.11.2026', '29.12.2026'],
])('what has to be read for %s', (_, span, first, end) => {
  const older = partBeforeYesterday(span, today);
  expect([older?.start, older?.end].map((date) => date && formatDateDdMmYyyy(date))).toEqual([first, end]);
});

test('a day has its appointments in order, cancelled ones too, but no meeting that led to a quote', () => {
  const all = [
    visit('evening', '2026-12-30T23:59'),
    visit('cancelled', '2026-12-30T14:00', { durum: 'iptal' }),
    visit('night', '2026-12-30T00:00'),
    visit('quoted', '2026-12-30T10:00', { ...heldMeeting, verilenTeklifId: 'q' }),
    visit('without a quote', '2026-12-30T10:30', heldMeeting),
    visit('meeting', '2026-12-30T11:00', { tur: 'gorusme' }),
    visit('tomorrow', '2026-12-31T00:00'),
  ];
  expect(ids(appointmentsOfDay(all, today))).toEqual([
    'night',
    'without a quote',
    'meeting',
    'cancelled',
    'evening',
  ]);
  expect(daysWithAppointments(all)).toHaveLength(5);
});

test('open appointments are counted for seven days from today on', () => {
  const counted = [
    visit('early', '2026-12-30T00:00'),
    visit('underway', '2026-12-30T09:00', { durum: 'yolda' }),
    visit('last', '2027-01-05T23:59'),
  ];
  const others = [
    visit('yesterday', '2026-12-29T23:59'),
    visit('done', '2026-12-30T09:00', { durum: 'tamam' }),
    visit('later', '2027-01-06T00:00'),
  ];
  expect(openAppointmentsNext7DaysText([...counted, ...others], today)).toBe(
    'Önümüzdeki 7 günde 3 açık randevu',
  );
  expect(openAppointmentsNext7DaysText(others, today)).toBe('Önümüzdeki 7 günde açık randevu yok');
});

test('an empty day is told in its own tense', () => {
  const texts = ['28', '29', '30', '31'].map((date) => noAppointmentsText(day(`2026-12-${date}`), today));
  expect([...texts, noAppointmentsText(day('2027-01-01'), today)]).toEqual([
    'Bu gün randevu yoktu.',
    'Dün randevu yoktu.',
    'Bugün randevu yok.',
    'Yarın randevu yok.',
    'Bu gün için randevu yok.',
  ]);
});

describe('a row of the schedule', () => {
  test.each([
    [' Çankaya , Atatürk Bulvarı 12', 'Çankaya'],
    ['Gazi Mah. 3. Sokak, Yenimahalle', ''],
    ['Karşıyaka Sahil Yolu Sitesi, İzmir', ''],
    ['Çankaya', ''],
    [', Çankaya', ''],
  ])('the district of "%s" is "%s"', (address, district) => {
    expect(shortAddressPart(address)).toBe(district);
  });

  const context = {
    customer: undefined,
    business: user.read('patron', { isletme: true }, today),
    today,
    progress: { salesAwaitingAppointment: [], openAppointments: [] },
  };

  test('shows the customer as his card has him now', () => {
    const survey = visit('a', '2026-12-30T09:05', {
      musteriAd: 'Eski Ad',
      musteriAdres: 'Mamak, Eski Sok. 1',
      tur: 'kesif',
      aciklama: 'Petek',
      oncelik: 'acil',
      atananAd: ' Hasan ',
    });
    const card = customer.read('c', { ad: 'Ayşe Demir', adres: 'Çankaya, Yeni Sok. 2' }, today);
    expect(scheduleRowTexts(survey, { ...context, customer: card })).toEqual({
      timeText: '09:05',
      title: 'Ayşe Demir',
      person: 'Hasan',
      detail: 'Keşif · Petek · Çankaya',
      extraLine: '',
      urgent: true,
      badge: null,
      dimmed: false,
    });
  });

  test('says why an appointment was cancelled', () => {
    const cancelled = visit('a', '2026-12-30T09:00', { durum: 'iptal', iptalSebep: ' Evde yok ' });
    expect(scheduleRowTexts(cancelled, context)).toMatchObject({
      title: 'Müşteri',
      extraLine: 'İptal sebebi: Evde yok',
      dimmed: true,
      urgent: false,
      badge: { text: 'İptal' },
    });
  });
});
