import { expect, test } from 'vitest';
import { openVisitsOf, visitKindFor } from '#/customers/card/customerVisits';
import { momentAt } from '#/kit/text/calendar';
import { appointment } from '#/model/appointment';
import { readUserProfile } from '#/model/user';

test('visits stand on the page until their day is over', () => {
  const now = momentAt(2026, 12, 30, 15);
  const visit = (zaman: Date, durum: 'bekliyor' | 'tamam' = 'bekliyor', musteriId = 'm') => ({
    ...appointment.read(zaman.toISOString(), { musteriId }, now),
    zaman,
    durum,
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
    visit(tomorrow, 'tamam'),
    visit(tomorrow, 'bekliyor', 'x'),
  ];
  expect(openVisitsOf(all, 'm', now).map((one) => one.zaman)).toEqual([morning, tomorrow]);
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
