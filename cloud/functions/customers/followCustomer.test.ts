import { expect, test } from 'vitest';
import { removed } from '#/model/writes';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';
import { openTestCloud } from '#cloud/local/functions/testCloud';

test('a corrected card reaches the visits that are still to be made, also to one that is opened again', async () => {
  const old = { musteriId: 'ece', musteriAd: 'Ece Öz', musteriTel: '0532', musteriAdres: 'Eski Sokak 1' };
  const visits = {
    planned: { durum: 'bekliyor' },
    onTheWay: { durum: 'yolda' },
    done: { durum: 'tamam' },
    cancelled: { durum: 'iptal' },
    other: { durum: 'bekliyor', musteriId: 'ali' },
  };
  const cloud = await openTestCloud(
    buildBusiness({
      owner: 'patron',
      profile: { isletme: true },
      documents: {
        'musteriler/ece': { ad: 'Ece Öz', tel: '0532', adres: 'Eski Sokak 1' },
        ...Object.fromEntries(
          Object.entries(visits).map(([id, fields]) => [`randevular/${id}`, { ...old, ...fields }]),
        ),
      },
    }),
  );
  const path = 'users/patron/musteriler/ece';
  const addresses = () =>
    Object.keys(visits).map((id) => cloud.stored(`users/patron/randevular/${id}`)?.musteriAdres);

  await cloud.write('patron', { path, update: { not: 'Köpek var', sonIs: new Date() } });
  expect(addresses()).toEqual(Array(5).fill('Eski Sokak 1'));

  await cloud.write('patron', { path, update: { adres: 'Yeni Cadde 99', tel: '0533', ad: 'Ece Ak' } });
  expect(addresses()).toEqual([
    'Yeni Cadde 99',
    'Yeni Cadde 99',
    'Eski Sokak 1',
    'Eski Sokak 1',
    'Eski Sokak 1',
  ]);
  expect(cloud.stored('users/patron/randevular/planned')).toMatchObject({
    musteriAd: 'Ece Ak',
    musteriTel: '0533',
  });

  await cloud.write('patron', {
    path: 'users/patron/randevular/cancelled',
    update: { durum: 'bekliyor', iptalSebep: removed },
  });
  expect(cloud.stored('users/patron/randevular/cancelled')).toMatchObject({ musteriAdres: 'Yeni Cadde 99' });
  expect(await cloud.repeatEvents()).toEqual([]);
});
