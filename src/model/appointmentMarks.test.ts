import { expect, test } from 'vitest';
import { appointmentProgress } from '#/customers/appointments/appointmentProgress';
import { appointment } from '#/model/appointment';
import { appointmentRowBadge, meetingOutcomeText } from '#/model/appointmentMarks';
import { quote } from '#/model/quote';
import { user } from '#/model/user';
import type { Fields } from '#/model/writes';

const now = new Date('2026-12-30T09:00:00+03:00');
const team = user.read('patron', { isletme: true }, now);
const representative = user.read('ayse', { rol: 'temsilci' }, now);
const visit = (fields: Fields, day = '2026-12-30') =>
  appointment.read('r', { zaman: { toDate: () => new Date(`${day}T08:00:00+03:00`) }, ...fields }, now);
const nothingSold = { salesAwaitingAppointment: [], openAppointments: [] };

test.each([
  ['what lies ahead', { durum: 'bekliyor' }, team, null],
  ['cancelled', { durum: 'iptal' }, team, 'hata İptal'],
  ['finished, not closed yet', { durum: 'tamam' }, team, 'uyari Kapatılmadı'],
  ['handed over', { durum: 'tamam', kontrol: 'tamam' }, team, 'tamam Teslim edildi'],
  ['a meeting without a quote', { durum: 'tamam', tur: 'gorusme' }, team, 'tamam Teklif verilmeden kapandı'],
  ['the same for whoever has no team', { durum: 'tamam' }, representative, 'tamam Kapandı'],
  ['a visit of a representative', { durum: 'basladi' }, representative, 'uyari Görüşüldü'],
])('the mark of %s', (_, fields, business, expected) => {
  const mark = appointmentRowBadge(visit(fields), { today: now, business, progress: nothingSold });
  expect(mark && `${mark.tone} ${mark.text}`).toBe(expected);
});

test('work of yesterday says what is wrong with it', () => {
  const badge = (fields: Fields) =>
    appointmentRowBadge(visit(fields, '2026-12-29'), { today: now, business: team })?.text;
  expect(badge({ durum: 'yolda' })).toBe('Yolda kaldı');
  expect(badge({})).toBe('Atanmadı');
});

test('a meeting is followed to the work that came of it', () => {
  const meeting = visit({ tur: 'gorusme', durum: 'tamam', verilenTeklifId: 'q' });
  const waiting = { ...nothingSold, salesAwaitingAppointment: [quote.read('q', {}, now)] };
  const planned = { ...nothingSold, openAppointments: [visit({ teklifId: 'q' }, '2027-01-05')] };
  expect(meetingOutcomeText(meeting, nothingSold)).toBe('Teklif verildi');
  expect(meetingOutcomeText(meeting, waiting)).toBe('Satış oldu · iş günü bekliyor');
  expect(meetingOutcomeText(meeting, planned)).toBe('Satış oldu · iş 5 Ocak');
});

test.each([
  [{}, false, 1],
  [{ durum: 'tamam' }, false, 4],
  [{ durum: 'tamam', kontrol: 'tamam' }, false, 5],
  [{ durum: 'basladi' }, true, 2],
  [{ durum: 'tamam' }, true, 3],
])('%o, meeting: %s, is %i steps on its way', (fields, isMeeting, filled) => {
  expect(appointmentProgress(visit(fields), isMeeting).filled).toBe(filled);
});
