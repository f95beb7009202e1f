import { beforeEach, expect, test, vi } from 'vitest';
import type { phoneIdentity } from '#/platform/device';

const phone = vi.hoisted(() => ({ says: async (): ReturnType<typeof phoneIdentity> => null }));
vi.mock('#/platform/device', () => ({ phoneIdentity: () => phone.says() }));

const preferences = vi.hoisted(() => ({ kept: '', full: false }));
vi.mock('#/platform/preferences', () => ({
  readPreference: async () => preferences.kept,
  async writePreference(_: string, value: string) {
    if (preferences.full) throw new Error('full');
    preferences.kept = value;
  },
}));

beforeEach(() => {
  Object.assign(preferences, { kept: '', full: false });
  vi.spyOn(console, 'error').mockImplementation(() => {});
});

/** As after a start of the application. */
async function identify(says: typeof phone.says) {
  vi.resetModules();
  phone.says = says;
  return (await import('#/account/deviceIdentity')).loadDeviceIdentity();
}

test('a phone that names itself is called so', async () => {
  expect(await identify(async () => ({ id: '5f', ad: 'Ali' }))).toEqual({ id: 'a_5f', name: 'Ali' });
  expect(await identify(async () => ({ id: '5f' }))).toEqual({ id: 'a_5f', name: 'Android telefon' });
  expect(preferences.kept).toBe('');
});

test('any other gets an id once and keeps it', async () => {
  const first = await identify(async () => ({ id: '', ad: 'Ali' }));
  expect(first).toEqual({ id: expect.stringMatching(/^y_[0-9a-f]{32}$/), name: 'Android telefon' });
  expect(await identify(() => Promise.reject(new Error('no answer')))).toEqual(first);
});

test('a phone without room for it starts all the same', async () => {
  preferences.full = true;
  expect((await identify(async () => null)).id).toMatch(/^y_[0-9a-f]{32}$/);
});
