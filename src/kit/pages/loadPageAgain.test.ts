import type { ComponentType } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { shownMessage } from '#/kit/dialogs/showSnackMessage';
import { loadPageAgain } from '#/kit/pages/loadPageAgain';
import { page } from '#/kit/pages/page';
import { dropAllViews, homeGuards, openViews } from '#/kit/pages/pageStack';

afterEach(() => {
  vi.unstubAllGlobals();
  homeGuards.clear();
  dropAllViews();
  shownMessage.set(undefined);
});

const Calendar = () => null;
const gone = async () => {
  throw new TypeError('Failed to fetch dynamically imported module');
};

const cases: [
  string,
  { load: () => Promise<ComponentType>; hadCome?: boolean; isTyping?: boolean; isOffline?: boolean },
  string,
][] = [
  ['whose code has come by now stays', { load: async () => Calendar }, 'nothing'],
  ['whose code had come lacks a part of it', { load: async () => Calendar, hadCome: true }, 'reload'],
  ['that went with an update gets the new version', { load: gone }, 'reload'],
  ['does not, while somebody is typing: he is told', { load: gone, isTyping: true }, 'told'],
  ['needs the connection: he is told', { load: gone, isOffline: true }, 'Yenile'],
];
test.each(cases)('a page %s', async (_, { load, hadCome, isTyping, isOffline }, outcome) => {
  const reload = vi.fn();
  vi.stubGlobal('window', { location: { reload } });
  vi.stubGlobal('navigator', {});
  const asked = vi.fn(async () => {
    if (isOffline) throw new TypeError('Load failed');
    return { ok: true };
  });
  vi.stubGlobal('fetch', asked);
  if (isTyping) homeGuards.add({ holds: () => true, refused() {} });

  const calendar = page(load);
  const before = hadCome ? calendar.load() : gone();
  before.catch(() => {});
  await loadPageAgain(calendar, before).catch(() => {});
  await new Promise((resolve) => setTimeout(resolve));
  const isTold = openViews.get().length > 0;
  const isReloaded = reload.mock.calls.length > 0;
  expect(isTold ? 'told' : isReloaded ? 'reload' : (shownMessage.get()?.actionLabel ?? 'nothing')).toBe(
    outcome,
  );
  expect(asked).toHaveBeenCalledTimes(load === gone || hadCome ? 1 : 0);
});
