import { expect, test } from 'vitest';
import { momentAt } from '#/kit/text/calendar';
import { quote } from '#/model/quote';
import { member, now, owner, stored } from '#/model/samples.test.support';
import { type Fields, removed } from '#/model/writes';
import { changesOnceSent } from '#/quotes/send/sendRules';

const past = { kararTarihi: stored('2026-12-28T09:00:00Z') };
const again = { kararTarihi: momentAt(2027, 1, 2) };

test.each<[string, Fields, 'satis' | 'muhasebe', Fields]>([
  ['a draft that waited for its approval', past, 'satis', { durum: 'gonderildi', ...again }],
  [
    'sent once more',
    { ...past, durum: 'gonderildi', musteriCevap: 'ara' },
    'satis',
    { ...again, musteriCevap: removed },
  ],
  [
    'to be asked about later',
    { kararTarihi: stored('2026-12-31T09:00:00Z') },
    'satis',
    { durum: 'gonderildi' },
  ],
  ['never to be asked about', { durum: 'gonderildi' }, 'satis', {}],
  ['passed on by who only collects money', { ...past, durum: 'gonderildi' }, 'muhasebe', {}],
])('once a quote has gone out its customer has some days: %s', (_, fields, duty, changes) => {
  const one = quote.read('q', { onay: 'onaylandi', ...fields }, now);
  expect(changesOnceSent(one, { person: member(duty), business: owner }, now)).toEqual(changes);
});
