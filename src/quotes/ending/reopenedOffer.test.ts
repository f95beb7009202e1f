import { expect, test, vi } from 'vitest';
import { readOne } from '#/data/query';
import { quoteAsOfNow } from '#/data/quoteQueries';
import { repositoryFor } from '#/data/repositoryFor.test.support';
import { customerLink } from '#/model/customerLink';
import { quote } from '#/model/quote';
import { now, owner, stored } from '#/model/samples.test.support';
import type { Fields } from '#/model/writes';
import { reopenedOfferNote } from '#/quotes/ending/reopenedOffer';

vi.mock('#/data/query');
vi.mock('#/data/quoteQueries');

const replaced = { no: 21, durum: 'revize', sonrakiId: 'r1' };
test.each<[string, version: Fields, before: Fields | null, link: Fields, string]>([
  ['nobody has seen it', {}, replaced, { anahtar: 'k' }, 'T-0021 yeniden açılır.'],
  ['a later one', {}, { ...replaced, revizyon: 2 }, {}, 'T-0021-R2 yeniden açılır.'],
  ['its customer has opened it', {}, replaced, { ilkAcilis: stored(now) }, ''],
  ['it was sent', { durum: 'gonderildi' }, replaced, {}, ''],
  ['another took its place', {}, { ...replaced, sonrakiId: 'r2' }, {}, ''],
  ['the old one is gone', {}, null, {}, ''],
])('what a cancelled new version brings back: %s', async (_, version, before, link, note) => {
  vi.mocked(quoteAsOfNow).mockResolvedValue(before && quote.read('t1', before, now));
  vi.mocked(readOne).mockResolvedValue(customerLink.read('r1', link, now));
  const one = quote.read('r1', { oncekiId: 't1', ...version }, now);
  expect(await reopenedOfferNote(repositoryFor(owner), one)).toBe(note);
});
