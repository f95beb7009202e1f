/*
 * Runs `watchStaffRecords` against a small made-up business, to check how far back an account
 * reaches with and without a chosen day.
 */
import { firstValueFrom } from 'rxjs';
import { expect, test, vi } from 'vitest';
import { repositoryOf, write } from '#/data/query.test.support';
import { addDays, momentAt } from '#/kit/text/calendar';
import { watchStaffRecords } from '#/payroll/balance/watchStaffRecords';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';

// Vitest lifts this above the imports, so the watcher already gets the replaced query module.
vi.mock('#/data/query', () => import('#/data/query.test.support'));

test('an account lists its newest jobs, and all of them since an older month that is looked at', async () => {
  const first = momentAt(2026, 1, 1, 10);
  const team = [{ userName: 'usta', name: 'Ali', departments: ['usta' as const] }];
  write(buildBusiness({ owner: 'firma', profile: { isletme: true }, team }).writes);
  // One finished job a day, numbered 0 to 309: more than the 300 listed at first.
  write(
    Array.from({ length: 310 }, (_, day) => ({
      path: `users/firma/randevular/${day}`,
      set: { atananUid: 'usta', durum: 'tamam', zaman: addDays(first, day) },
    })),
  );
  const listed = async (since?: Date) => {
    const { jobs, listedSince } = await firstValueFrom(
      watchStaffRecords(repositoryOf('usta'), 'usta', since),
    );
    return [jobs.length, listedSince];
  };
  // The newest 300 are days 10 to 309, so the list is complete since day 10.
  expect(await listed()).toEqual([300, addDays(first, 10)]);
  // A chosen day lifts the limit: days 4 to 309 are 306 jobs.
  expect(await listed(addDays(first, 4))).toEqual([306, addDays(first, 4)]);
});
