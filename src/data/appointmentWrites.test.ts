/*
 * Runs the steps of a visit against an in-memory `stored` object: the mocked queries answer from
 * its visits and sale, and the mocked tracker and message bar put down there what was written and
 * told. Each test fills it, calls one step and compares the message with the count or content of
 * the writes, so a refusal has to leave no write behind. The check in between, `asItStands`, isn't
 * mocked and runs as it is.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { cancelAppointment, goToVisit, undoAppointmentCancel } from '#/data/appointmentWrites';
import type { DataRepository } from '#/data/repository';
import { repositoryFor } from '#/data/repositoryFor.test.support';
import { addDays } from '#/kit/text/calendar';
import { appointment } from '#/model/appointment';
import { quote } from '#/model/quote';
import { alone, member } from '#/model/samples.test.support';
import { readUserProfile } from '#/model/user';
import type { Fields, Write } from '#/model/writes';

const now = new Date('2026-12-30T09:00:00+03:00');
const repository = { path: (...parts: string[]) => parts.join('/'), actorName: 'Elif' } as DataRepository;
/**
 * Hoisted because vitest lifts `vi.mock` above the imports, and its factories may use only what
 * exists by then.
 */
const stored = vi.hoisted(() => ({
  visits: {} as Record<string, unknown>,
  sale: {},
  told: '',
  written: 0,
  writes: [] as Write[],
}));
vi.mock('#/data/appointmentQueries', () => ({
  appointmentAsOfNow: async (_: unknown, id: string) => stored.visits[id] ?? null,
  loadAppointmentsOfCustomer: async () => Object.values(stored.visits),
}));
vi.mock('#/data/contractQueries', () => ({
  // Without a contract for `r`, the sale alone decides in the tests that use this id; other ids
  // belong to a contract with a period of one month.
  contractOfVisit: async (_: unknown, id: string) => (id === 'r' ? null : { id: 's1', periyotAy: 1 }),
}));
vi.mock('#/data/quoteQueries', () => ({ quoteAsOfNow: async () => stored.sale }));
vi.mock('#/data/pendingWrites', () => ({
  trackPendingWrite(writes: Write[]) {
    // Counts calls, not records: steps that have to be refused separately must come in calls of
    // their own.
    stored.written++;
    stored.writes.push(...writes);
  },
}));
vi.mock('#/kit/dialogs/showSnackMessage', () => ({
  showSnackMessage: (told: string) => void Object.assign(stored, { told }),
}));

/**
 * `fields` come last, so a case can replace the usual time with its own.
 */
const visit = (id: string, fields: Fields) =>
  appointment.read(id, { zaman: { toDate: () => now }, ...fields }, now);
// The object itself must stay, as the mocks hold on to it. `sale` keeps its last value, which is
// asked for only when a visit has a `teklifId`.
beforeEach(() => void Object.assign(stored, { visits: {}, written: 0, writes: [], told: '' }));

test.each([
  ['open', { durum: 'yolda' }, ''],
  ['finished and signed', { durum: 'tamam' }, 'Bu randevu bu arada tamamlandı.'],
  ['cancelled', { durum: 'iptal', tur: 'gorusme' }, 'Bu görüşme bu arada iptal edildi.'],
  [
    'on another day',
    { zaman: { toDate: () => new Date('2026-12-31T10:00:00+03:00') } },
    'Yeni günü 31 Aralık 10:00; iptal edilmedi.',
  ],
])('cancelling a visit that is %s by then', async (_, fields, told) => {
  stored.visits = { r: visit('r', fields) };
  expect(await cancelAppointment(repository, { id: 'r', zaman: now }, 'Müşteri vazgeçti')).toBe(told === '');
  expect(stored).toMatchObject({ told, written: told ? 0 : 1 });
});

const reopened = 'İptal geri alındı; randevu yeniden açık.';
// A sale blocks the reopening when it is cancelled itself, or points to another visit that isn't.
test.each<[string, string | null, Fields, string, string?]>([
  ['its sale waits', null, {}, reopened],
  ['its sale has it still', 'r', {}, reopened],
  ['the other day was cancelled too', 'yeni', { durum: 'iptal' }, reopened],
  [
    'its sale has another day',
    'yeni',
    {},
    'Bu satışa yeni gün verilmiş: 30 Aralık 09:00. İptal geri alınmadı.',
  ],
  ['its sale was cancelled', 'r', {}, 'Bu randevunun satışı iptal edildi; iptal geri alınmadı.', 'iptal'],
])('opening a cancelled visit again when %s', async (_, randevuId, other, told, durum = 'kabul') => {
  const cancelled = visit('r', { durum: 'iptal', teklifId: 'q' });
  stored.visits = { r: cancelled, yeni: visit('yeni', other) };
  stored.sale = quote.read('q', { durum, randevuId }, now);
  await undoAppointmentCancel(repository, cancelled);
  expect(stored).toMatchObject({ told, written: told === reopened ? 1 : 0 });
});

// One month from 30 December ends on 30 January. Four days later, 3 January, is still within it
// and stands instead of the cancelled visit; 31 days later is 30 January itself, which already
// counts as the next period.
test.each([
  [4, 'Bu bakım ziyaretine yeni gün verilmiş: 3 Ocak 00:00. İptal geri alınmadı.'],
  [31, reopened],
])('opening a contract’s cancelled visit again when another stands %i days later', async (days, told) => {
  const cancelled = visit('soz_s1_20261230', { durum: 'iptal' });
  const other = visit('soz_s1_20270103', { zaman: { toDate: () => addDays(now, days) } });
  // 61 days before is 30 October, whose month ends on 30 November: this visit must neither block
  // the reopening nor hide the other one.
  const forgotten = visit('soz_s1_20261030', { zaman: { toDate: () => addDays(now, -61) } });
  stored.visits = { [cancelled.id]: cancelled, [other.id]: other, [forgotten.id]: forgotten };
  await undoAppointmentCancel(repository, cancelled);
  expect(stored).toMatchObject({ told, written: told === reopened ? 1 : 0 });
});

const withHelper = readUserProfile('patron', { isletmeAdi: 'Tesisat', ekip: { uye: {} } });
const waits = { durum: 'bekliyor', yolaCikis: null };
// A visit without `atananUid` counts as that of whoever sets out. So the member takes over
// `nobodys` along with `helpers`, while a visit assigned to `uye` frees only `helpers`, even when
// `patron` sends it off.
test.each<[string, DataRepository, Fields, Fields, object]>([
  ['alone', repositoryFor(alone), {}, {}, { nobodys: waits, his: waits }],
  [
    'with a helper, for work that is his',
    repositoryFor(withHelper),
    { atananUid: 'uye' },
    {},
    { helpers: waits },
  ],
  [
    'with a helper, for anybody’s work',
    repositoryFor(member(), withHelper),
    {},
    { atananUid: 'uye' },
    { nobodys: waits, helpers: waits },
  ],
])('who goes to a visit %s takes it, and is on his way nowhere else', (_, who, fields, taken, others) => {
  const onTheWay = [
    visit('nobodys', { durum: 'yolda' }),
    visit('his', { durum: 'yolda', atananUid: 'patron' }),
    visit('helpers', { durum: 'yolda', atananUid: 'uye' }),
    visit('begun', { durum: 'basladi' }),
  ];
  goToVisit(who, visit('r', fields), 'yolda', onTheWay);
  const updates = stored.writes.map((one) => [one.path.split('/').at(-1), 'update' in one && one.update]);
  const { r, ...rest } = Object.fromEntries(updates);
  // Compared exactly, so a write to `begun` or to somebody else's visit fails here.
  expect(rest).toEqual(others);
  expect(r).toMatchObject({ durum: 'yolda', ...taken });
  // `toMatchObject` would let an unexpected `atananUid` pass, so its absence is checked by itself.
  expect('atananUid' in r).toBe('atananUid' in taken);
});
