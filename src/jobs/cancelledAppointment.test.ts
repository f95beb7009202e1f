import { expect, test, vi } from 'vitest';
import { mayReopenCancelledAppointment } from '#/data/appointmentWrites';
import { cancelledAppointmentText } from '#/jobs/cancelledAppointmentText';
import { appointment } from '#/model/appointment';
import { now, owner } from '#/model/samples.test.support';
import { user } from '#/model/user';

vi.mock('#/data/pendingWrites', () => ({}));

const staff = (...departmanlar: string[]) => user.read('burak', { rol: 'calisan', departmanlar }, now);
const visit = (fields: object) =>
  appointment.read('r', { durum: 'iptal', atananUid: 'burak', ...fields }, now);

test.each([
  ['the office, whatever it is', staff('ofis'), { atananUid: 'x' }, true],
  ['a salesperson his own meeting', staff('satis'), { tur: 'gorusme' }, true],
  ['a salesperson no work', staff('satis'), {}, false],
  ['a salesperson no colleague’s meeting', staff('satis'), { tur: 'gorusme', atananUid: 'x' }, false],
  ['nobody what isn’t cancelled', owner, { durum: 'bekliyor' }, false],
])('%s : opening a cancelled visit again', (_, person, fields, allowed) => {
  expect(mayReopenCancelledAppointment(person, owner, visit(fields))).toBe(allowed);
});

test('the question names the visit, the depot when it is concerned, and what becomes of work that is only put off', () => {
  const zaman = { toDate: () => new Date('2026-12-31T06:00:00Z') };
  expect(cancelledAppointmentText(visit({ zaman, musteriAd: ' ' }))).toBe(
    'Müşteri, 31 Aralık Perşembe 09:00.\nBaşka güne alınacaksa iptal etme, gününü değiştir.\nRandevu listede soluk kalır; "Geri al" ile yeniden açılır.',
  );
  expect(cancelledAppointmentText(visit({ zaman, malzemeTalepId: 't' })).split('\n')).toHaveLength(4);
  expect(cancelledAppointmentText({ ...visit({ zaman }), id: 'soz_s1_20261231' })).toContain(
    'Sözleşmenin bu ziyareti atlanır; başka güne alınacaksa iptal etme',
  );
});
