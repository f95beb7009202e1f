import { expect, test, vi } from 'vitest';
import { appointment } from '#/model/appointment';
import { quote } from '#/model/quote';
import { alone, now, owner } from '#/model/samples.test.support';
import { type Fields, serverTime } from '#/model/writes';
import { thisVisitWrites, visitAtCustomer } from '#/quotes/page/workInThisVisit';

vi.mock('#/data/appointmentQueries', () => ({}));
vi.mock('#/data/quoteQueries', () => ({}));
vi.mock('#/data/pendingWrites', () => ({}));
vi.mock('#/jobs/pages', () => ({}));

const visit = (fields: Fields = {}) =>
  appointment.read('r', { musteriId: 'ece', durum: 'basladi', ...fields }, now);

test.each([
  ['begun', {}, true],
  ['not begun', { durum: 'yolda' }, false],
  ['at another customer’s', { musteriId: 'can' }, false],
  ['for another quote', { teklifId: 'x' }, false],
  ['already longer by a quote', { verilenTeklifId: 'x' }, false],
  ['written as a job', { isId: 'x' }, false],
])('work agreed on the spot can be done in a visit that is %s: %s', (_, fields, expected) => {
  const at = (business: typeof alone) =>
    visitAtCustomer(
      {
        business: { value: business },
        openAppointments: { value: [visit(fields)] },
      } as unknown as Parameters<typeof visitAtCustomer>[0],
      'ece',
    );
  expect(at(alone) !== undefined).toBe(expected);
  expect(at(owner)).toBeUndefined();
});

test.each<[string, Fields, Fields]>([
  ['of its own device', { cihazId: 'kombi' }, {}],
  ['of no device yet', {}, { cihazId: 'k', cihazBaslik: 'Klima' }],
  ['by contract, of several', { id: 'soz_yil_20270104' }, {}],
])('a visit %s stays what it was, and the quote has its day', (_, { id = 'r', ...fields }, device) => {
  const repository = { path: (collection: string, id?: string) => `${collection}/${id}` };
  const offer = quote.read('q', { durum: 'taslak', cihazId: 'k', cihazBaslik: 'Klima' }, now);
  const writes = thisVisitWrites(repository, offer, appointment.read(id as string, fields, now));
  expect(writes).toEqual([
    { path: `randevular/${id}`, update: { verilenTeklifId: 'q', ...device } },
    { path: 'teklifler/q', update: { durum: 'kabul', randevuId: id, sonucTarihi: serverTime } },
  ]);
});
