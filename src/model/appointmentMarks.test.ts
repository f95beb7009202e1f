import { expect, test } from 'vitest';
import { appointmentProgress } from '#/customers/appointments/appointmentProgress';
import { appointment } from '#/model/appointment';
import { appointmentRowBadge, meetingOutcomeText } from '#/model/appointmentMarks';
import { quote } from '#/model/quote';
import { now, owner } from '#/model/samples.test.support';
import { user } from '#/model/user';
import type { Fields } from '#/model/writes';

const representative = user.read('ayse', { rol: 'temsilci' }, now);
const visit = (fields: Fields, day = '2026-12-30') =>
  appointment.read('r', { zaman: { toDate: () => new Date(`${day}T08:00:00+03:00`) }, ...fields }, now);
const nothingSold = { salesAwaitingAppointment: [], openAppointments: [] };

test.each([
  ['what lies ahead', { durum: 'bekliyor' }, owner, null],
  ['cancelled', { durum: 'iptal' }, owner, 'hata İptal'],
  ['finished, not closed yet', { durum: 'tamam' }, owner, 'uyari Kapatılmadı'],
  ['handed over', { durum: 'tamam', kontrol: 'tamam' }, owner, 'tamam Teslim edildi'],
  ['a meeting without a quote', { durum: 'tamam', tur: 'gorusme' }, owner, 'tamam Teklif verilmeden kapandı'],
  ['the same for whoever has no team', { durum: 'tamam' }, representative, 'tamam Kapandı'],
  ['a visit of a representative', { durum: 'basladi' }, representative, 'uyari Görüşüldü'],
])('the mark of %s', (_, fields, business, expected) => {
  const mark = appointmentRowBadge(visit(fields), { today: now, business, progress: nothingSold });
  expect(mark && `${mark.tone} ${mark.text}`).toBe(expected);
});

test('what is left of yesterday says what is wrong with it', () => {
  const badge = (fields: Fields) =>
    appointmentRowBadge(visit(fields, '2026-12-29'), { today: now, business: owner })?.text;
  expect(badge({ durum: 'yolda' })).toBe('Yolda kaldı');
  expect(badge({})).toBe('Atanmadı');
  expect(badge({ tur: 'gorusme' })).toBe('Sonucu yazılmadı');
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
