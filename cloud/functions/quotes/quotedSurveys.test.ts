import { expect, test } from 'vitest';
import { addDays } from '#/kit/text/calendar';
import type { Fields } from '#/model/writes';
import { followQuote } from '#cloud/functions/quotes/followQuote';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';
import { openTestCloud } from '#cloud/local/functions/testCloud';

const quotes = 'users/patron/teklifler';

async function openWith(visits: Record<string, Fields>) {
  const documents = Object.fromEntries(
    Object.entries(visits).map(([id, fields]) => [`randevular/${id}`, { musteriId: 'm1', ...fields }]),
  );
  const cloud = await openTestCloud(
    buildBusiness({ owner: 'patron', profile: { isletme: true }, documents }),
    { triggers: [followQuote] },
  );
  /** Those that wait no more. */
  const quoted = () =>
    Object.keys(visits).filter((id) => cloud.stored(`users/patron/randevular/${id}`)?.verilenTeklifId);
  return { cloud, quoted };
}

const survey = { tur: 'kesif', durum: 'tamam' };

test('a survey waits for its work day until there is a quote, and again when that is deleted', async () => {
  const { cloud, quoted } = await openWith({
    yapildi: survey,
    planlandi: { ...survey, sonrakiRandevuId: 'r1' },
    bekliyor: { ...survey, durum: 'bekliyor' },
    baskasi: { ...survey, musteriId: 'm2' },
  });
  const path = `${quotes}/t1`;
  await cloud.write('patron', { path: `${path}-kasa`, set: { musteriId: 'm1', tur: 'perakende', no: 1 } });
  expect(quoted()).toEqual([]);
  await cloud.write('patron', { path, set: { musteriId: 'm1', no: 2 } });
  expect(quoted()).toEqual(['yapildi']);
  expect(await cloud.repeatEvents()).toEqual([]);
  await cloud.write('patron', { path, delete: true });
  expect(quoted()).toEqual([]);
});

test('a survey that was made after the quote goes with its next version, or with the day of the work', async () => {
  const { cloud } = await openWith({});
  const add = (id: string) =>
    cloud.write('patron', { path: `users/patron/randevular/${id}`, set: { musteriId: 'm1', ...survey } });
  const isQuoted = (id: string) => cloud.stored(`users/patron/randevular/${id}`)?.verilenTeklifId;
  await cloud.write('patron', { path: `${quotes}/t1`, set: { musteriId: 'm1', no: 1, randevuId: null } });
  await add('s1');
  await cloud.write('patron', { path: `${quotes}/t1`, update: { durum: 'gonderildi' } });
  expect(isQuoted('s1')).toBeUndefined();
  await cloud.write('patron', {
    path: `${quotes}/t2`,
    set: { musteriId: 'm1', no: 1, revizyon: 1, oncekiId: 't1', randevuId: null },
  });
  expect(isQuoted('s1')).toBe('t2');

  await add('s2');
  await cloud.write('patron', { path: `${quotes}/t2`, update: { durum: 'kabul', randevuId: 'r1' } });
  expect(isQuoted('s2')).toBe('t2');
  expect(await cloud.repeatEvents()).toEqual([]);
});

test('whoever writes the quote, the note of the latest meeting goes with it, and that meeting is done', async () => {
  const daysAgo = (days: number) => addDays(new Date(), -days);
  const meeting = { tur: 'gorusme', durum: 'basladi', kesifNotu: 'Baca 2 m uzatılacak', zaman: daysAgo(1) };
  const { cloud, quoted } = await openWith({
    dunku: meeting,
    oncekiGun: { ...meeting, zaman: daysAgo(2) },
    eski: { ...meeting, zaman: daysAgo(8) },
    notsuz: { ...meeting, kesifNotu: '', zaman: daysAgo(0) },
    baskasi: { ...meeting, musteriId: 'm2', zaman: daysAgo(0) },
  });
  const save = (id: string, fields: Fields) =>
    cloud.write('patron', { path: `${quotes}/${id}`, set: { musteriId: 'm1', no: 1, ...fields } });
  await save('kasa', { tur: 'perakende' });
  await save('gorusmeden', { gorusmeId: 'notsuz' });
  await save('ilkinden', { gorusmeId: 'oncekiGun' });
  expect(quoted()).toEqual([]);
  await save('t1', {});
  expect(quoted()).toEqual(['dunku']);
  expect(cloud.stored('users/patron/randevular/dunku')?.durum).toBe('tamam');
  expect(cloud.stored(`${quotes}/t1`)?.gorusmeId).toBe('dunku');

  // The office revises it after a second visit: the new version begins with the meeting of the first.
  const today = { ...meeting, musteriId: 'm1', zaman: daysAgo(0), kesifNotu: 'Petek de istiyor' };
  await cloud.write('patron', { path: 'users/patron/randevular/ikinci', set: today });
  await save('t2', { gorusmeId: 'dunku', oncekiId: 't1', revizyon: 1 });
  expect(cloud.stored(`${quotes}/t2`)?.gorusmeId).toBe('ikinci');
  expect(cloud.stored('users/patron/randevular/ikinci')).toMatchObject({
    durum: 'tamam',
    kesifNotu: 'Petek de istiyor\nBaca 2 m uzatılacak',
  });
  expect(await cloud.repeatEvents()).toEqual([]);
});
