import { afterEach, expect, test, vi } from 'vitest';
import { reviveAfterSleep } from '#/app/followDatabase';
import { dropAllViews, homeGuards, openViews } from '#/kit/pages/pageStack';

afterEach(() => {
  vi.unstubAllGlobals();
  homeGuards.clear();
  dropAllViews();
});

const lost = new DOMException('Connection to Indexed Database server lost. Refresh the page', 'UnknownError');
const full = new DOMException('No room', 'QuotaExceededError');

test.each([
  ['a database that answers is left alone', { error: null }, 'nothing'],
  ['so is one with another trouble', { error: full }, 'nothing'],
  ['a lost one gets a new page, from the phone', { error: lost, hasWorker: true }, 'reload'],
  ['or from the server', { error: lost, isServerThere: true }, 'reload'],
  ['without both the page stays, and says so', { error: lost }, 'told'],
  ['so does what somebody is typing', { error: lost, hasWorker: true, isTyping: true }, 'told'],
])('after a sleep %s', async (_, phone: Partial<Record<string, unknown>>, outcome) => {
  const reload = vi.fn();
  vi.stubGlobal('window', { location: { reload } });
  vi.stubGlobal('navigator', { serviceWorker: { controller: phone.hasWorker ? {} : null } });
  vi.stubGlobal('fetch', async () => {
    if (!phone.isServerThere) throw new TypeError('Load failed');
    return { ok: true };
  });
  vi.stubGlobal('indexedDB', {
    open() {
      const asked = { error: phone.error, result: { close() {} }, onerror() {}, onsuccess() {} };
      queueMicrotask(() => (phone.error ? asked.onerror() : asked.onsuccess()));
      return asked;
    },
  });
  if (phone.isTyping) homeGuards.add({ holds: () => true, refused() {} });

  const done = reviveAfterSleep();
  await Promise.race([done, vi.waitFor(() => expect(openViews.get()).toHaveLength(1))]);
  const isTold = openViews.get().length > 0;
  expect(isTold ? 'told' : reload.mock.calls.length > 0 ? 'reload' : 'nothing').toBe(outcome);
});
