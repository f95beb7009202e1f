import { expect, test, vi } from 'vitest';
import { appointmentInfoRows } from '#/customers/appointments/appointmentInfoRows';
import { mayOpenPlanned } from '#/jobs/calendar/openPlanAppointment';
import {
  isInSharedPlanRange,
  planCards,
  planRowStateText,
  planRowTexts,
  teamPlanDaySummary,
} from '#/jobs/calendar/teamPlan';
import { addDays } from '#/kit/text/calendar';
import { appointment } from '#/model/appointment';
import { customer } from '#/model/customer';
import { teamTechnicians } from '#/model/rights';
import { user } from '#/model/user';

vi.mock('#/customers/appointments/AppointmentSummarySheet', () => ({}));
vi.mock('#/customers/appointments/openAppointment', () => ({}));

const at = (text: string) => new Date(`${text}+03:00`);
const today = at('2026-12-30T00:00');
const now = at('2026-12-30T00:30');
const visit = (id: string, fields: object = {}, zaman = at('2026-12-30T09:00')) =>
  appointment.read(id, { durum: 'bekliyor', ...fields, zaman: { toDate: () => zaman } }, today);

const business = user.read(
  'patron',
  {
    isletme: true,
    ekip: {
      hasan: { ad: 'Hasan', departmanlar: ['usta'] },
      cigdem: { ad: 'Çiğdem', departmanlar: ['usta'] },
      emre: { ad: 'Emre', departmanlar: ['usta'], durdu: true },
      burak: { ad: 'Burak', departmanlar: ['satis'], randevuVerir: true },
    },
  },
  today,
);

test('every technician has a card; the rest of the day, and who has left, only when there is some', () => {
  const appointments = [
    visit('late', { atananUid: 'hasan' }, at('2026-12-30T15:00')),
    visit('early', { atananUid: 'hasan' }),
    visit('cancelled', { atananUid: 'hasan', durum: 'iptal' }),
    visit('tomorrow', { atananUid: 'hasan' }, at('2026-12-31T09:00')),
    visit('nobodys', {}),
    visit('salespersons', { atananUid: 'burak' }),
    visit('meeting', { atananUid: 'burak', tur: 'gorusme', durum: 'tamam' }),
  ];
  const technicians = teamTechnicians(business);
  const cards = planCards(appointments, today, technicians, now);
  expect(cards.map((card) => [card.name, ...card.appointments.map((one) => one.id)])).toEqual([
    ['Çiğdem'],
    ['Hasan', 'early', 'late'],
    ['Usta atanmamış', 'nobodys', 'salespersons'],
    ['Satış görüşmeleri', 'meeting'],
  ]);
  expect(teamPlanDaySummary(today, today, cards)).toBe('30 Aralık Çarşamba · bugün · 2 usta · 4 iş');
  expect(planCards([], today, technicians, now)).toHaveLength(2);

  const ofWhoLeft = [
    visit('open', { atananUid: 'emre' }),
    visit('done', { atananUid: 'emre', durum: 'tamam' }),
    // Who has another duty now goes by the name on the visit.
    visit('his', { atananUid: 'burak', atananAd: 'Burak Su', durum: 'tamam' }),
  ];
  expect(
    planCards(ofWhoLeft, today, technicians, now).map((card) => [
      card.name,
      ...card.appointments.map((one) => one.id),
    ]),
  ).toEqual([['Çiğdem'], ['Emre', 'done'], ['Hasan'], ['Burak Su', 'his'], ['Usta atanmamış', 'open']]);
});

test.each([
  [-2, false],
  [-1, true],
  [13, true],
  [14, false],
])('%i days from today stand in the shared list: %s', (days, expected) => {
  expect(isInSharedPlanRange(addDays(today, days), now)).toBe(expected);
});

test.each([
  [{ durum: 'basladi' }, '2026-12-27T23:30', 'Bitirilmedi · 3 gün önceden kaldı'],
  [{}, '2026-12-29T23:50', 'Yapılmadı · dünden kaldı'],
  [{ durum: 'yolda' }, '2026-12-30T00:10', 'Yolda'],
  [{ durum: 'tamam', kontrol: 'tamam' }, '2026-12-27T09:00', 'Teslim edildi'],
])('%o of %s reads "%s"', (fields, zaman, text) => {
  expect(planRowStateText(visit('a', fields, at(zaman)), now)).toBe(text);
});

test('a row names the salesperson of a meeting, and no state of what simply lies ahead', () => {
  const around = { salesAwaitingAppointment: [], openAppointments: [], business };
  const fields = { atananAd: 'Burak', aciklama: 'Klima', musteriAdres: 'Çankaya' };
  expect(planRowTexts(visit('a', fields), now, around)).toEqual({ detail: 'Klima · Çankaya', state: '' });
  expect(planRowTexts(visit('a', { ...fields, tur: 'gorusme', durum: 'basladi' }), now, around)).toEqual({
    detail: 'Burak · Klima · Çankaya',
    state: 'Görüşüldü · teklif bekliyor',
  });
  // Nobody goes there since he has left.
  expect(planRowTexts(visit('a', { ...fields, tur: 'gorusme', atananUid: 'emre' }), now, around).detail).toBe(
    'Klima · Çankaya',
  );
});

test('a salesperson who gives appointments opens his own; of the others he reads a summary', () => {
  const seller = user.read('burak', { rol: 'calisan', departmanlar: ['satis'] }, today);
  const customers = [customer.read('demir', { ad: 'Ayşe Demir' }, today)];
  const opens = (person: typeof seller, fields: object) =>
    mayOpenPlanned(visit('a', fields), { person, business, customers });
  expect(opens(seller, { musteriId: 'demir', atananUid: 'hasan' })).toBe(true);
  expect(opens(seller, { musteriId: 'x' })).toBe(false);
  expect(opens(seller, { tur: 'gorusme', atananUid: 'burak' })).toBe(true);
  expect(opens(seller, { tur: 'gorusme', musteriId: 'demir', atananUid: 'y' })).toBe(false);
  expect(opens(business, { tur: 'gorusme', atananUid: 'y' })).toBe(true);
});

test('the summary leaves out what is blank', () => {
  const job = { sure: 90, aciklama: ' ', cihazBaslik: ' ', musteriAdres: 'Çankaya' };
  expect(appointmentInfoRows(visit('a', job)).map(([, text]) => text)).toEqual([
    '30 Aralık Çarşamba · 09:00 · 1 sa 30 dk',
    'Teknik servis atanmamış',
    'Çankaya',
  ]);
  const meeting = { tur: 'gorusme', atananAd: 'Burak', aciklama: 'Klima' };
  expect(appointmentInfoRows(visit('a', meeting)).map(([, text]) => text)).toEqual([
    '30 Aralık Çarşamba · 09:00',
    'Satış görüşmesi · Burak',
    'Klima',
  ]);
});
