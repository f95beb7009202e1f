import { expect, test } from 'vitest';
import { serverTime } from '#/model/writes';
import { forgetOldNotes } from '#cloud/functions/forgetOldNotes';
import { documentSettings } from '#cloud/functions/settings/documentSettings';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';
import { openTestCloud } from '#cloud/local/functions/testCloud';

test('what only keeps events and calls from counting twice is forgotten after a month', async () => {
  const cloud = await openTestCloud(
    buildBusiness({
      owner: 'patron',
      profile: { isletme: true },
      team: [{ userName: 'usta', name: 'Usta' }],
    }),
  );
  const notes = () => cloud.documentsIn('users/patron/islenen');
  await cloud.call(documentSettings, 'patron', { fiyatKdv: 'dahil', istekId: 'i1' });
  await cloud.write('patron', { path: 'users/patron/teklifler/t1', set: { durum: 'taslak' } });
  const receipt = `users/usta/islenen/yazma_${'0a'.repeat(16)}`;
  await cloud.write('usta', { path: receipt, set: { zaman: serverTime } });
  const forgetAfter = (days: number) =>
    forgetOldNotes.run(cloud.cloudAt(new Date(Date.now() + days * 24 * 3600_000)));

  await forgetAfter(29);
  expect(notes().length).toBeGreaterThan(2);
  expect(cloud.stored(receipt)).toBeDefined();
  await forgetAfter(31);
  // The number of a quote stays its own.
  expect(notes()).toEqual([{ no: 1 }]);
  expect(cloud.stored(receipt)).toBeUndefined();
});
