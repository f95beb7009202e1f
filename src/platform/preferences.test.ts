import { beforeEach, expect, test, vi } from 'vitest';
import { readPreference, readStoredInt, writePreference } from '#/platform/preferences';

const kept = new Map<string, string>();
vi.mock('@capacitor/preferences', () => ({
  Preferences: {
    get: async ({ key }: { key: string }) => ({ value: kept.get(key) ?? null }),
    set: async ({ key, value }: { key: string; value: string }) => void kept.set(key, value),
  },
}));
beforeEach(() => kept.clear());

test('each kind comes back as it was written', async () => {
  await writePreference('text', '12');
  await writePreference('number', 480);
  await writePreference('truth', false);
  await writePreference('list', ['a', 'ı']);
  expect(await readPreference('text', '')).toBe('12');
  expect(await readPreference('number', 0)).toBe(480);
  expect(await readPreference('truth', true)).toBe(false);
  expect(await readPreference('list', [])).toEqual(['a', 'ı']);
});

test('what is missing or damaged reads as the default', async () => {
  kept.set('damaged', '{');
  kept.set('other', '"true"');
  expect(await readPreference('missing', true)).toBe(true);
  expect(await readPreference('damaged', 5)).toBe(5);
  expect(await readPreference('other', true)).toBe(true);
  expect(await readPreference('other', ['x'])).toEqual(['x']);
  expect(await readStoredInt('missing')).toBeNull();
});
