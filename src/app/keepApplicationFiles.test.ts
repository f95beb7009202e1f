import { afterEach, expect, test, vi } from 'vitest';
import { keepApplicationFiles } from '#/app/keepApplicationFiles';

const kept = new Map<string, boolean>();
vi.mock('#/platform/preferences', () => ({
  readPreference: async (key: string, missing: boolean) => kept.get(key) ?? missing,
  writePreference: async (key: string, value: boolean) => void kept.set(key, value),
}));
afterEach(() => {
  vi.unstubAllGlobals();
  vi.unstubAllEnvs();
  kept.clear();
});

test.each([
  ['Firefox asks the person, once', 'Gecko/20100101 Firefox/140.0', 1],
  ['Chrome decides anew at each start', 'AppleWebKit/537.36 Chrome/140.0.0.0 Safari/537.36', 3],
])('%s whether it may keep data', async (_, userAgent, times) => {
  // Nobody has answered yet.
  const persist = vi.fn(() => new Promise(() => {}));
  vi.stubEnv('PROD', true);
  vi.stubGlobal('navigator', {
    userAgent,
    serviceWorker: { register: async () => {} },
    storage: { persist },
  });
  for (let start = 0; start < 3; start++) {
    void keepApplicationFiles();
    await new Promise((done) => setTimeout(done));
  }
  expect(persist).toHaveBeenCalledTimes(times);
});
