import { initializeApp } from 'firebase/app';
import { getFirestore } from 'firebase/firestore';
import { afterEach, expect, test, vi } from 'vitest';
import { currentUserUid } from '#/data/currentUserUid';
import {
  checkUnconfirmedWrites,
  followPendingWrite,
  pendingWritesCounter,
  trackPendingWrite,
  unconfirmedWritesFlag,
} from '#/data/pendingWrites';
import type { Found } from '#/data/writeBatch';
import { shownMessage, showSnackMessage } from '#/kit/dialogs/showSnackMessage';

const phone = vi.hoisted(() => ({
  awaitStorePendingWrites: () => Promise.resolve(),
  ownChangesWait: () => Promise.resolve(true),
  failure: undefined as Error | undefined,
  /** What the server says of a batch's receipt. */
  receipt: async (): Promise<Found> => ({ fields: null, isWaiting: false }),
}));
vi.mock('#/data/store', () => ({
  store: getFirestore(initializeApp({ projectId: 'ortafel' })),
  awaitStorePendingWrites: () => phone.awaitStorePendingWrites(),
  ownChangesWait: () => phone.ownChangesWait(),
}));
vi.mock('#/data/writeBatch', async (original) => {
  const real = await original<typeof import('#/data/writeBatch')>();
  const commitWrites: typeof real.commitWrites = async (...batch) => {
    if (phone.failure) throw phone.failure;
    return real.commitWrites(...batch);
  };
  const findDocument: typeof real.findDocument = async (_, path, where) =>
    where === 'server' && /yazma_/.test(path) ? phone.receipt() : { fields: null, isWaiting: false };
  return { ...real, commitWrites, findDocument };
});
afterEach(() => vi.useRealTimers());

test('a write that the client refuses by itself is told, and doesn’t wait for ever', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  trackPendingWrite([{ path: 'users/b/teklifler/t', update: { ad: undefined } }], 'Teklif');
  expect(pendingWritesCounter.get()).toBe(1);
  await expect.poll(() => pendingWritesCounter.get()).toBe(0);
  expect(shownMessage.get()?.text).toBe('Teklif geçersiz, kaydedilmedi.');
});

test('what the phone has no room to keep is told at once: it will never reach the server', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const text = 'Failed to persist write: QuotaExceededError';
  phone.failure = Object.assign(new Error(text), { code: 'unavailable' });
  trackPendingWrite([{ path: 'users/b/teklifler/t', update: { ad: 'Ece' } }], 'Teklif');
  phone.failure = undefined;
  await expect.poll(() => shownMessage.get()?.text).toMatch(/^Teklif.* kaydedilmedi: cihazda yer kalmadı/);
});

test('a batch that was sent again since its answer got lost is refused, and nobody hears of it', async () => {
  vi.useFakeTimers();
  vi.spyOn(console, 'error').mockImplementation(() => {});
  showSnackMessage('');
  phone.receipt = () => Promise.reject(new Error('offline'));
  phone.failure = Object.assign(new Error(), { code: 'permission-denied' });
  const saved = followPendingWrite([{ path: 'users/b/stok/s', update: { miktar: 10 } }], 'Stok');
  phone.failure = undefined;
  await vi.advanceTimersByTimeAsync(20_000);
  expect([pendingWritesCounter.get(), shownMessage.get()?.text]).toEqual([1, '']);
  phone.receipt = async () => ({ fields: {}, isWaiting: false });
  await vi.advanceTimersByTimeAsync(20_000);
  expect(await saved).toBeUndefined();
  expect([pendingWritesCounter.get(), shownMessage.get()?.text]).toEqual([0, '']);
});

test('what one person left behind isn’t told to the next on the same phone', async () => {
  currentUserUid.set('usta');
  trackPendingWrite([{ path: 'users/b/musteriler/m', update: { ad: undefined } }]);
  currentUserUid.set('patron');
  expect(pendingWritesCounter.get()).toBe(0);
  currentUserUid.set('usta');
  expect(pendingWritesCounter.get()).toBe(1);
  await expect.poll(() => pendingWritesCounter.get()).toBe(0);
});

test('writes count as waiting after four seconds, unless the phone itself is busy', async () => {
  vi.useFakeTimers();
  const after = (seconds: number) => () =>
    new Promise<void>((done) => {
      setTimeout(done, seconds * 1000);
    });
  const told: boolean[] = [];
  const stop = unconfirmedWritesFlag.listen(() => told.push(unconfirmedWritesFlag.get()));
  phone.awaitStorePendingWrites = after(3);
  void checkUnconfirmedWrites();
  await vi.advanceTimersByTimeAsync(5000);
  expect(told).toEqual([]);

  phone.awaitStorePendingWrites = after(9);
  void checkUnconfirmedWrites();
  await vi.advanceTimersByTimeAsync(9000);
  expect(told).toEqual([true, false]);

  // It works its lists off until the twentieth second, and answers everything only then.
  phone.awaitStorePendingWrites = after(20);
  phone.ownChangesWait = () => after(16)().then(() => true);
  void checkUnconfirmedWrites();
  await vi.advanceTimersByTimeAsync(20_000);
  expect(told).toEqual([true, false]);
  stop();
});
