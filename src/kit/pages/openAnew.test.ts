import { afterEach, expect, test, vi } from 'vitest';
import { beforeOpeningAnew, openAnew } from '#/kit/pages/openAnew';
import { homeGuards } from '#/kit/pages/pageStack';

afterEach(() => {
  vi.unstubAllGlobals();
  homeGuards.clear();
  beforeOpeningAnew.length = 0;
});

test.each([
  ['what was saved a moment ago gets onto the phone first', false, ['kept', 'reload']],
  ['what somebody begins to write meanwhile stays', true, ['kept']],
])('%s', async (_, isTyping, expected) => {
  const steps: string[] = [];
  vi.stubGlobal('window', { location: { reload: () => steps.push('reload') } });
  vi.stubGlobal('navigator', { serviceWorker: { controller: {} } });
  beforeOpeningAnew.push(async () => {
    await new Promise((resolve) => setTimeout(resolve));
    steps.push('kept');
    if (isTyping) homeGuards.add({ holds: () => true, refused() {} });
  });
  await openAnew();
  expect(steps).toEqual(expected);
});
