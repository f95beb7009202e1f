import { afterEach, expect, test } from 'vitest';
import { followOwner } from '#cloud/functions/account/followOwner';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';
import { openTestCloud } from '#cloud/local/functions/testCloud';

let cloud: Awaited<ReturnType<typeof openTestCloud>>;
const open = async (isletme: boolean) => {
  const team = [{ userName: 'ali', name: 'Ali', departments: ['usta' as const] }];
  const built = buildBusiness({ owner: 'patron', profile: { isletme, sonFormNo: 9 }, team });
  cloud = await openTestCloud(built, { triggers: [followOwner] });
};
afterEach(() => expect(cloud.repeatEvents()).resolves.toEqual([]));

test('staff can call the firm, and have their duties in its list', async () => {
  await open(true);
  await cloud.write('patron', {
    path: 'users/patron',
    update: { firmaTel: '0216', ekip: { ali: { ad: 'Ali' } } },
  });
  expect(cloud.stored('users/ali')?.isletmeTel).toBe('0216');
  expect(cloud.stored('users/patron')?.ekip).toEqual({ ali: { ad: 'Ali', departmanlar: ['usta'] } });
});

test('an offline phone can’t turn the numbers of forms back', async () => {
  await open(false);
  await cloud.write('ali', { path: 'users/patron', update: { sonFormNo: 7 } });
  expect(cloud.stored('users/patron')?.sonFormNo).toBe(9);
});

test('a new business hides its settings from the start, an older one when it is ready', async () => {
  await open(false);
  await cloud.write('admin', { path: 'users/yeni', set: { rol: 'usta' } });
  expect(cloud.stored('users/yeni')).toMatchObject({ gizliTasindi: true, stokFiyatTasindi: true });
  await cloud.write('admin', { path: 'users/eski', set: { rol: 'usta', onayEsigi: 100 } });
  expect(cloud.stored('users/eski')).not.toHaveProperty('gizliTasindi');
});
