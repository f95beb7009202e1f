import { expect, test } from 'vitest';
import { earlierMeetings, openVisitsOf, visitKindFor } from '#/customers/card/customerVisits';
import { momentAt } from '#/kit/text/calendar';
import { appointment } from '#/model/appointment';
import { owner } from '#/model/samples.test.support';
import { readUserProfile, type UserRecord } from '#/model/user';
import type { Fields } from '#/model/writes';

test('work stands on the page until it is done, a meeting until its day is over', () => {
  const now = momentAt(2026, 12, 30, 15);
  const visit = (zaman: Date, fields: Fields = {}) => ({
    ...appointment.read(zaman.toISOString(), { musteriId: 'm', ...fields }, now),
    zaman,
  });
  const [yesterday, morning, tomorrow] = [29, 30, 31].map((day) => momentAt(2026, 12, day, 9)) as [
    Date,
    Date,
    Date,
  ];
  const all = [
    visit(yesterday),
    visit(morning),
    visit(tomorrow),
    visit(yesterday, { tur: 'gorusme', durum: 'basladi' }),
    visit(tomorrow, { durum: 'tamam' }),
    visit(tomorrow, { musteriId: 'x' }),
  ];
  const shown = (business: UserRecord) =>
    openVisitsOf(all, { customerId: 'm', business, now }).map((one) => one.zaman);
  expect(shown(owner)).toEqual([yesterday, morning, tomorrow]);
  expect(shown(readUserProfile('t', { rol: 'temsilci' }))).toEqual([morning, tomorrow]);
});

test('meetings of days gone by stay on the page, whatever came of them', () => {
  const now = momentAt(2026, 12, 30, 15);
  const meeting = (id: string, day: number, durum: string) => ({
    ...appointment.read(id, { tur: 'gorusme', durum }, now),
    zaman: momentAt(2026, 12, day, 9),
  });
  const all = [
    meeting('never marked', 28, 'bekliyor'),
    meeting('closed', 29, 'tamam'),
    meeting('cancelled', 29, 'iptal'),
    meeting('this morning', 30, 'basladi'),
  ];
  expect(earlierMeetings(all, now).map(({ id }) => id)).toEqual(['closed', 'never marked']);
});

test('sales staff arrange meetings with their own customers, the office sends technicians', () => {
  const business = readUserProfile('b', { isletme: true });
  const member = (...departmanlar: string[]) => readUserProfile('c', { rol: 'calisan', departmanlar });
  const kinds = [
    visitKindFor({ satisciUid: 'c' }, member('satis'), business),
    visitKindFor({ satisciUid: 'other' }, member('satis'), business),
    visitKindFor({ satisciUid: 'c' }, member('satis', 'ofis'), business),
    visitKindFor({ satisciUid: 'c' }, member('muhasebe'), business),
    visitKindFor({ satisciUid: '' }, business, business),
    visitKindFor({ satisciUid: '' }, readUserProfile('t', { rol: 'temsilci' }), readUserProfile('t', {})),
  ];
  expect(kinds).toEqual(['gorusme', null, 'randevu', null, 'randevu', 'gorusme']);
});
