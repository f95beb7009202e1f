/*
 * Checks that `awaitStorePendingWrites` waits for the changes of the person signed in and for
 * nobody else's, with a Firestore client and a queue that are both made up.
 */
import { waitForPendingWrites } from 'firebase/firestore';
import { expect, test, vi } from 'vitest';
import { currentUserUid } from '#/data/currentUserUid';
import { awaitStorePendingWrites } from '#/data/store';

/** Whose changes wait: those in the queue, and those that come into it once the phone has worked off its lists. */
const phone = vi.hoisted(() => ({ queue: [''], savedJustNow: [''] }));
vi.mock('#/data/cloudApp', () => ({ cloudApp: { name: 'ortafel' }, databaseServer: {} }));
vi.mock('#/data/documentCopy', () => ({
  changesWait: async (_: string, uid: string) => phone.queue.includes(uid),
  forgetGoneTabs: async () => {},
}));
vi.mock('firebase/firestore', () => ({
  initializeFirestore: () => ({}),
  persistentLocalCache: () => ({}),
  persistentMultipleTabManager: () => ({}),
  persistentSingleTabManager: () => ({}),
  doc: () => ({}),
  getDocFromCache: async () => {
    // The changes enter the queue one turn later, as on a phone still busy with its lists. Code
    // that looked at the queue without awaiting this read would miss them.
    await new Promise((resolve) => setTimeout(resolve));
    phone.queue.push(...phone.savedJustNow);
  },
  waitForPendingWrites: vi.fn(async () => {}),
}));

const wait = vi.mocked(waitForPendingWrites);
currentUserUid.set('patron');

test.each([
  ['waits for what he saved a moment ago', ['patron'], 1],
  ["doesn't wait for what somebody else left there", [], 0],
])('on a shared phone one %s', async (_, savedJustNow, waits) => {
  Object.assign(phone, { queue: ['ofis'], savedJustNow });
  wait.mockClear();
  await awaitStorePendingWrites();
  expect(wait).toHaveBeenCalledTimes(waits);
});

test('nor does he when his own changes have gone just before the client looked', async () => {
  Object.assign(phone, { queue: ['ofis', 'patron'], savedJustNow: [] });
  // This promise never settles, like a client held up by the changes of `ofis`. The test can end
  // only because the queue is looked at a second time, after the wait has begun, and `patron` is
  // gone from it.
  wait.mockImplementationOnce(() => {
    phone.queue = ['ofis'];
    return new Promise(() => {});
  });
  await awaitStorePendingWrites();
});
