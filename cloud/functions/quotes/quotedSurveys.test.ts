import { expect, test } from 'vitest';
import { followQuote } from '#cloud/functions/quotes/followQuote';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';
import { openTestCloud } from '#cloud/local/functions/testCloud';

test('a survey waits for its work day until there is a quote, and again when that is deleted', async () => {
  const survey = { musteriId: 'm1', tur: 'kesif', durum: 'tamam' };
  const surveys = {
    yapildi: survey,
    planlandi: { ...survey, sonrakiRandevuId: 'r1' },
    bekliyor: { ...survey, durum: 'bekliyor' },
    baskasi: { ...survey, musteriId: 'm2' },
  };
  const documents = Object.fromEntries(
    Object.entries(surveys).map(([id, fields]) => [`randevular/${id}`, fields]),
  );
  const cloud = await openTestCloud(
    buildBusiness({ owner: 'patron', profile: { isletme: true }, documents }),
    { triggers: [followQuote] },
  );
  const path = 'users/patron/teklifler/t1';
  const quoted = () =>
    Object.keys(surveys).filter((id) => cloud.stored(`users/patron/randevular/${id}`)?.verilenTeklifId);

  await cloud.write('patron', { path: `${path}-kasa`, set: { musteriId: 'm1', tur: 'perakende', no: 1 } });
  expect(quoted()).toEqual([]);
  await cloud.write('patron', { path, set: { musteriId: 'm1', no: 2 } });
  expect(quoted()).toEqual(['yapildi']);
  expect(await cloud.repeatEvents()).toEqual([]);
  await cloud.write('patron', { path, delete: true });
  expect(quoted()).toEqual([]);
});
