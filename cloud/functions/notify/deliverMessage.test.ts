import { expect, test } from 'vitest';
import { forgetOldNotes } from '#cloud/functions/forgetOldNotes';
import { deliverMessage } from '#cloud/functions/notify/deliverMessage';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';
import { openTestCloud } from '#cloud/local/functions/testCloud';

const team = [
  { userName: 'ali', name: 'Ali' },
  { userName: 'veli', name: 'Veli' },
];
const message = (uid: string, zaman = new Date()) => ({
  path: `gidenKutusu/${uid || 'destek'}`,
  set: { uid, baslik: 'Yeni iş', govde: '', hedef: 'isler', zaman },
});
const phone = (uid: string, token: string) => ({ path: `users/${uid}/bildirimJetonlari/${token}`, set: {} });

test('a message goes to the phones of its person, and a phone to whoever registered it last', async () => {
  const cloud = await openTestCloud(buildBusiness({ owner: 'patron', team }));
  await cloud.write('ali', phone('ali', 't1'));
  await cloud.write('ali', phone('ali', 't2'));
  await cloud.write('veli', phone('veli', 't1'));
  await cloud.write('', message('ali'), message('veli'), message(''), message('patron'));
  const tokens = (id: string) => cloud.stored(`gidenKutusu/${id}`)?.jetonlar;
  expect([tokens('ali'), tokens('veli'), tokens('destek'), tokens('patron')]).toEqual([
    ['t2'],
    ['t1'],
    undefined,
    undefined,
  ]);
  expect(await cloud.repeatEvents()).toEqual([]);

  await forgetOldNotes.run(cloud.cloudAt(new Date(Date.now() + 91 * 24 * 3600_000)));
  expect(cloud.messages()).toEqual([]);
});

test('phones that are gone are forgotten', async () => {
  const cloud = await openTestCloud(buildBusiness({ owner: 'patron' }), { triggers: [] });
  await cloud.write('patron', phone('patron', 'old'), phone('patron', 'new'), message('patron'));
  const event = {
    id: '1',
    by: '',
    path: 'gidenKutusu/patron',
    business: '',
    documentId: 'patron',
    before: undefined,
    after: message('patron').set,
  };
  const messages = { deliver: async (tokens: string[]) => tokens.filter((token) => token === 'old') };
  await deliverMessage.handle(event, { ...cloud.cloudAt(new Date()), messages });
  expect(cloud.stored('users/patron/bildirimJetonlari/old')).toBeUndefined();
  expect(cloud.stored('users/patron/bildirimJetonlari/new')).toBeDefined();
});
