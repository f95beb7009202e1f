import { expect, test } from 'vitest';
import { addActivityFields } from '#cloud/functions/settings/addActivityFields';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';
import { openTestCloud } from '#cloud/local/functions/testCloud';

test('a business takes up ready-made trades, which everybody can choose from then on', async () => {
  const profile = { meslekler: ['kombi'] };
  const cloud = await openTestCloud(buildBusiness({ owner: 'patron', profile }));
  const add = (...alanlar: string[]) => cloud.call(addActivityFields, 'patron', { alanlar });

  await add('asansor', 'kombi', 'asansor');
  expect(cloud.stored('users/patron')?.meslekler).toEqual(['kombi', 'asansor']);
  expect(cloud.stored('meslekler/asansor')).toMatchObject({ ad: 'Asansör', bakimAy: 1, sira: 38 });
  expect(cloud.stored('meslekler/kombi')).toBeUndefined();

  await expect(add('havuz', 'yok')).rejects.toThrow('Faaliyet alanı bulunamadı.');
  expect(cloud.stored('users/patron')?.meslekler).toEqual(['kombi', 'asansor']);
});
