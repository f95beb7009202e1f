import { expect, test } from 'vitest';
import { forgottenPassword } from '#cloud/functions/account/forgottenPassword';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';
import { openTestCloud } from '#cloud/local/functions/testCloud';

const minute = 60_000;
const team = [{ userName: 'ali', name: 'Ali Demir' }];
const open = () => openTestCloud(buildBusiness({ owner: 'patron', team, profile: { firmaAdi: 'Poyraz' } }));

test('the employer hears of a forgotten password once in ten minutes; strangers learn nothing', async () => {
  const cloud = await open();
  const ask = (kullaniciAdi: string, after = 0) => {
    cloud.now = new Date(cloud.now.getTime() + after * minute);
    return cloud.call(forgottenPassword, '', { kullaniciAdi, build: 27 });
  };
  const answer = { tur: 'gonderildi', tel: '908500000000' };
  expect(await ask(' ALİ ')).toEqual(answer);
  expect(await ask('ali', 9)).toEqual(answer);
  expect(await ask('kimse')).toEqual(answer);
  expect(await ask('patron')).toEqual(answer);
  expect(cloud.messages()).toEqual([{ uid: 'patron', baslik: 'Çalışandan şifre isteği', hedef: 'ekip' }]);
  expect(cloud.stored('users/patron')?.sifreTalebi).toBeDefined();

  await ask('ali', 2);
  expect(cloud.messages()).toHaveLength(2);
});

test('the sixth request within ten minutes is refused', async () => {
  const cloud = await open();
  const ask = () => cloud.call(forgottenPassword, '', { kullaniciAdi: '' });
  for (let count = 1; count <= 5; count++) await ask();
  await expect(ask()).rejects.toThrow('Çok fazla deneme yapıldı; biraz sonra yeniden dene.');
  cloud.now = new Date(cloud.now.getTime() + 10 * minute);
  await ask();
});
