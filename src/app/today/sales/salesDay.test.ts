import { expect, test } from 'vitest';
import { salesQuotes, salesVisits } from '#/app/today/sales/salesDay';
import { appointment } from '#/model/appointment';
import { customer } from '#/model/customer';
import { quote } from '#/model/quote';
import { member, now } from '#/model/samples.test.support';
import { readUserProfile } from '#/model/user';
import type { Fields } from '#/model/writes';

const at = (time: string) => ({ toDate: () => new Date(`${time}:00+03:00`) });
const visit = (id: string, time: string, fields: Fields = {}) =>
  appointment.read(id, { zaman: at(time), tur: 'gorusme', ...fields }, now);
const ids = (found: readonly { id: string }[]) => found.map(({ id }) => id);

const visits = [
  visit('meeting', '2026-12-30T09:00'),
  visit('work', '2026-12-30T14:00', { tur: 'is' }),
  visit('cancelled', '2026-12-30T15:00', { durum: 'iptal' }),
  visit('as tomorrow begins', '2026-12-31T00:00'),
  visit('tomorrow', '2026-12-31T00:01', { tur: 'is' }),
  visit('held already', '2026-12-31T10:00', { durum: 'tamam' }),
  visit('within eight days', '2027-01-07T09:59'),
  visit('after eight days', '2027-01-07T10:01'),
];

test.each([
  ['a salesperson', { isletme: true }, ['meeting'], ['work']],
  ['a representative has meetings alone:', { rol: 'temsilci' }, ['meeting', 'work'], []],
])('the visits of %s', (_, profile, meetings, jobs) => {
  const found = salesVisits(visits, readUserProfile('patron', profile), now);
  expect(ids(found.meetings)).toEqual(meetings);
  expect(ids(found.jobs)).toEqual(jobs);
  expect(ids(found.upcoming)).toEqual(['tomorrow', 'within eight days']);
});

test('open quotes, whom to ask today, and the money that is still to come', () => {
  const business = readUserProfile('patron', { isletme: true, ekip: { uye: { departmanlar: ['satis'] } } });
  const customers = [customer.read('sibel', { satisciUid: 'uye' }, now)];
  const ofHim = { durum: 'gonderildi', iscilik: 1000, hazirlayanUid: 'uye', musteriId: 'sibel' };
  const offer = (id: string, fields: Fields) => quote.read(id, { ...ofHim, ...fields }, now);
  const approved = { durum: 'taslak', onay: 'onaylandi', onaylayanUid: 'patron' };
  const found = salesQuotes(
    [
      offer('to ask today', { kararTarihi: at('2026-12-30T00:00') }),
      offer('to ask for days', { kararTarihi: at('2026-12-20T00:00') }),
      offer('to ask tomorrow', { kararTarihi: at('2026-12-31T00:00'), durum: 'taslak' }),
      // The server's clock is ahead of the phone's.
      offer('wants a call', { kararTarihi: at('2026-12-30T10:01'), musteriCevap: 'ara' }),
      offer('has waited for a call', { kararTarihi: at('2026-12-01T09:00'), musteriCevap: 'ara' }),
      offer('was never called', { kararTarihi: at('2026-11-01T09:00'), musteriCevap: 'ara' }),
      offer('doesn’t want it', { kararTarihi: at('2026-08-01T09:00'), musteriCevap: 'ret' }),
      offer('to be sent first', {
        ...approved,
        kararTarihi: at('2026-12-30T00:00'),
        onayTarihi: at('2026-12-29T10:00'),
      }),
      offer('whose customer a colleague has now', {
        kararTarihi: at('2026-12-30T00:00'),
        musteriId: 'okan',
      }),
      offer('sold', { durum: 'kabul', odenen: 400 }),
      offer('paid', { durum: 'kabul', odenen: 1000 }),
      offer('refused', { durum: 'ret' }),
    ],
    { person: member('satis'), business, customers },
    now,
  );
  expect(found).toMatchObject({ openCount: 9, openTotal: 9000, unpaidTotal: 600 });
  expect(ids(found.toAsk)).toEqual([
    'wants a call',
    'has waited for a call',
    'to ask today',
    'to ask for days',
    'was never called',
    'doesn’t want it',
  ]);
  expect(ids(found.unpaid)).toEqual(['sold']);
});
