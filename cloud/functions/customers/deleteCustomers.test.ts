import { expect, test } from 'vitest';
import { deleteCustomers } from '#cloud/functions/customers/deleteCustomers';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';
import { openTestCloud } from '#cloud/local/functions/testCloud';

test('only customers without any record go, and their devices with them', async () => {
  const recorded = ['isler', 'teklifler', 'tahsilatlar', 'randevular', 'sozlesmeler', 'atolyeKayitlari'];
  const documents = {
    'musteriler/bos': {},
    'cihazlar/c1': { musteriId: 'bos' },
    'cihazlar/c2': { musteriId: 'isler' },
    ...Object.fromEntries(
      recorded.flatMap((name) => [
        [`musteriler/${name}`, {}],
        [`${name}/x`, { musteriId: name }],
      ]),
    ),
  };
  const team = [{ userName: 'mudur', name: 'Can Su', departments: ['mudur' as const] }];
  const cloud = await openTestCloud(
    buildBusiness({ owner: 'patron', profile: { isletme: true }, team, documents }),
    { triggers: [] },
  );
  const remove = (uid: string, ids: string[]) => cloud.call(deleteCustomers, uid, { musteriIdler: ids });

  await expect(remove('mudur', ['bos'])).rejects.toThrow('Kayıt silmeyi işletme sahibi yapabilir.');
  const many = Array.from({ length: 201 }, (_, index) => `m${index}`);
  await expect(remove('patron', many)).rejects.toThrow('Bir seferde en çok 200 müşteri silinir.');

  const answer = await remove('patron', ['bos', 'yok', 'bos', ...recorded]);
  expect(answer).toEqual({ silinen: 1, belgeli: recorded.map((id) => ({ id })) });
  expect(cloud.documentsIn('users/patron/musteriler')).toHaveLength(6);
  expect(cloud.documentsIn('users/patron/cihazlar')).toEqual([{ musteriId: 'isler' }]);
});

test('what an import wrote of somebody goes with what he owes, unless anything else is known of him', async () => {
  const debt = (musteriId: string, changes: object = {}) => ({
    ...{ musteriId, cari: true, not: 'Açılış bakiyesi', iscilik: 500, odenen: 0 },
    ...changes,
  });
  const documents = {
    'musteriler/borclu': {},
    'isler/a': debt('borclu'),
    'musteriler/odeyen': {},
    'isler/b': debt('odeyen', { odenen: 100 }),
    'musteriler/teklifli': {},
    'isler/c': debt('teklifli'),
    'teklifler/t': { musteriId: 'teklifli' },
    'musteriler/veresiye': {},
    'isler/d': debt('veresiye', { not: 'Vana verdim' }),
    // Somebody has put his address right.
    'musteriler/duzeltilen': { olusturma: new Date(1_000), guncelleme: new Date(2_000) },
  };
  const cloud = await openTestCloud(buildBusiness({ owner: 'patron', profile: {}, documents }), {
    triggers: [],
  });
  const musteriIdler = ['borclu', 'odeyen', 'teklifli', 'veresiye', 'duzeltilen'];
  const remove = (more: object) => cloud.call(deleteCustomers, 'patron', { musteriIdler, ...more });

  expect(await remove({ musteriIdler: ['borclu'] })).toMatchObject({ silinen: 0 });
  const belgeli = musteriIdler.slice(1).map((id) => ({ id }));
  expect(await remove({ acilisBakiyesiyle: true })).toEqual({
    silinen: 1,
    belgeli: expect.arrayContaining(belgeli),
  });
  expect(cloud.documentsIn('users/patron/isler')).toHaveLength(3);
});
