import { BehaviorSubject } from 'rxjs';
import { afterEach, expect, test, vi } from 'vitest';
import type { SessionState } from '#/account/SessionState';
import { SharedLists } from '#/account/SharedLists';
import { readUserProfile } from '#/model/user';
import { dailyReminderIds } from '#/notify/reminders/dailyReminders';
import { dailyWorkOf, followReminders } from '#/notify/reminders/followReminders';
import { quoteReminderIds } from '#/notify/reminders/quoteReminders';
import { replaceReminders } from '#/notify/reminders/replaceReminders';
import { onForeground } from '#/platform/lifecycle';

vi.mock('#/notify/reminders/replaceReminders', () => ({ replaceReminders: vi.fn() }));
vi.mock('#/platform/lifecycle', () => ({ onForeground: vi.fn(() => () => {}) }));
afterEach(() => vi.useRealTimers());

test('a phone that is looked at again after days plans the coming ones, though nothing has changed', () => {
  vi.useFakeTimers();
  const lists = new SharedLists();
  lists.openAppointments.next([]);
  lists.devices.next([]);
  const stop = followReminders(
    Object.assign(lists, {
      business: new BehaviorSubject(readUserProfile('patron', { isletme: true })),
      currentUser: new BehaviorSubject(
        readUserProfile('can', { rol: 'calisan', isletmeUid: 'patron', departmanlar: ['depo'] }),
      ),
    }) as unknown as SessionState,
  );
  vi.advanceTimersByTime(2_000);
  expect(replaceReminders).toHaveBeenCalledTimes(1);
  vi.mocked(onForeground).mock.lastCall![0]();
  vi.advanceTimersByTime(2_000);
  expect(replaceReminders).toHaveBeenCalledTimes(2);
  stop();
  expect(vi.mocked(replaceReminders).mock.calls.slice(2)).toEqual([
    [dailyReminderIds, [], expect.anything()],
    [quoteReminderIds, [], expect.anything()],
  ]);
});

test('nothing is planned anew while a list is on its way: its earlier reminders would be lost', () => {
  const lists = new SharedLists();
  const owner = new BehaviorSubject(readUserProfile('patron', {}));
  const session = Object.assign(lists, { business: owner, currentUser: owner }) as unknown as SessionState;
  const names = ['openAppointments', 'devices', 'customers', 'receivableJobs', 'warrantyEndingJobs'] as const;
  for (const name of [...names, 'recurringExpenses'] as const) {
    expect(dailyWorkOf(session)).toBeUndefined();
    lists[name].next([]);
  }
  expect(dailyWorkOf(session)).toBeDefined();
});
