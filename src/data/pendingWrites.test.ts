import { initializeApp } from 'firebase/app';
import { getFirestore } from 'firebase/firestore';
import { expect, test, vi } from 'vitest';
import { pendingWritesCounter, trackPendingWrite } from '#/data/pendingWrites';
import { shownMessage } from '#/kit/dialogs/showSnackMessage';

vi.mock('#/data/store', () => ({ store: getFirestore(initializeApp({ projectId: 'ortafel' })) }));

test('a write that the client refuses by itself is told, and doesn’t wait for ever', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  trackPendingWrite([{ path: 'users/b/teklifler/t', update: { ad: undefined } }], 'Teklif');
  expect(pendingWritesCounter.get()).toBe(1);
  await expect.poll(() => pendingWritesCounter.get()).toBe(0);
  expect(shownMessage.get()?.text).toBe('Teklif geçersiz, kaydedilmedi.');
});
