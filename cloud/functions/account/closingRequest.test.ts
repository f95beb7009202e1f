import { expect, test } from 'vitest';
import { closingRequest } from '#cloud/functions/account/closingRequest';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';
import { openTestCloud } from '#cloud/local/functions/testCloud';

test('who wants his account closed is heard once a day by whoever can close it', async () => {
  const team = [{ userName: 'ali', name: 'Ali Demir' }];
  const cloud = await openTestCloud(
    buildBusiness({ owner: 'patron', team, profile: { firmaAdi: 'Poyraz' } }),
  );
  cloud.now = new Date('2026-12-30T20:00:00Z');
  for (const uid of ['ali', 'ali', 'patron']) {
    expect(await cloud.call(closingRequest, uid, {})).toEqual({ tel: '908500000000' });
  }
  expect(cloud.messages()).toEqual([
    { uid: 'patron', baslik: 'Çalışandan hesap kapatma isteği', hedef: 'ekip' },
    { uid: '', baslik: 'Hesap kapatma isteği', hedef: '' },
  ]);
  // Past midnight in Turkey.
  cloud.now = new Date('2026-12-30T21:00:00Z');
  await cloud.call(closingRequest, 'ali', {});
  expect(cloud.messages()).toHaveLength(3);
});
