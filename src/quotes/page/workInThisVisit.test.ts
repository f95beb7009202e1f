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

test('the visit stays what it was, and the quote has its day', () => {
  const repository = { path: (collection: string, id?: string) => `${collection}/${id}` };
  const offer = quote.read('q', { durum: 'taslak', aciklama: 'Genleşme tankı', cihazId: 'k' }, now);
  const writes = thisVisitWrites(repository, offer, visit({ cihazId: 'kombi', aciklama: 'Kombi bakımı' }));
  expect(writes).toEqual([
    { path: 'randevular/r', update: { verilenTeklifId: 'q' } },
    { path: 'teklifler/q', update: { durum: 'kabul', randevuId: 'r', sonucTarihi: serverTime } },
  ]);
});
