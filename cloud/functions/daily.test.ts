import { expect, test, vi } from 'vitest';
import { forEachBusiness } from '#cloud/functions/daily';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';
import { openTestCloud } from '#cloud/local/functions/testCloud';

test('the work of a day reaches everybody, also after a business whose own failed', async () => {
  const log = vi.spyOn(console, 'error').mockReturnValue();
  const cloud = await openTestCloud(buildBusiness({ owner: 'a', team: [{ userName: 'ali', name: 'Ali' }] }));
  await cloud.write('', { path: 'users/b', set: { rol: 'usta' } });
  const reached: string[] = [];
  await forEachBusiness(cloud.cloudAt(new Date()), async (root) => {
    reached.push(root);
    if (root === 'users/a') throw new Error('a record that nobody expected');
  });
  expect(reached).toEqual(['users/a', 'users/b']);
  expect(log).toHaveBeenCalledOnce();
});
