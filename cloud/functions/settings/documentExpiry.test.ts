import { expect, test } from 'vitest';
import { addDays } from '#/kit/text/calendar';
import { documentExpiry } from '#cloud/functions/settings/documentExpiry';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';
import { openTestCloud } from '#cloud/local/functions/testCloud';

test('the owner is reminded once at each step, until the document has run out', async () => {
  const end = new Date('2026-12-30T09:00:00Z');
  const documents = {
    'isletmeBelgeleri/b1': { ad: 'F-gaz', bitis: end },
    'isletmeBelgeleri/b2': { ad: 'Süresiz' },
  };
  const cloud = await openTestCloud(buildBusiness({ owner: 'patron', documents }), { triggers: [] });
  const remindedOn: number[] = [];
  for (let left = 70; left >= -3; left--) {
    const before = cloud.messages().length;
    await documentExpiry.run(cloud.cloudAt(addDays(end, -left)));
    if (cloud.messages().length > before) remindedOn.push(left);
  }
  expect(remindedOn).toEqual([60, 30, 7, 1]);
  expect(cloud.messages()[0]).toEqual({
    uid: 'patron',
    baslik: 'Belgenin süresi doluyor',
    hedef: 'belgeler',
  });

  // Entered late: one reminder, not four.
  await cloud.write('', { path: 'users/patron/isletmeBelgeleri/b3', set: { bitis: end } });
  for (const left of [5, 4]) await documentExpiry.run(cloud.cloudAt(addDays(end, -left)));
  expect(cloud.messages()).toHaveLength(5);
});

test('the business record names its documents, whichever phones entered them', async () => {
  const cloud = await openTestCloud(buildBusiness({ owner: 'patron' }));
  const path = 'users/patron/isletmeBelgeleri';
  const summary = () => cloud.stored('users/patron')!.belgeOzeti;
  await cloud.write('patron', { path: `${path}/myk`, set: { ad: 'MYK', tur: 'myk' } });
  await cloud.write('patron', { path: `${path}/tse`, set: { ad: 'TSE', pdf: true, bitis: new Date() } });
  expect(summary()).toMatchObject([{ id: 'tse', pdf: true }, { id: 'myk' }]);
  expect(await cloud.repeatEvents()).toEqual([]);
  await cloud.write('patron', { path: `${path}/tse`, delete: true });
  expect(summary()).toMatchObject([{ id: 'myk' }]);
});
