import { beforeEach, expect, test, vi } from 'vitest';
import { configureCallTracking, saveCallTrackingSettings } from '#/platform/callTracking';
import { ownPlugin } from '#/platform/ownPlugin';
import { checkPermission } from '#/platform/permissions';

const kept = new Map<string, unknown>();
vi.mock('#/platform/preferences', () => ({
  readPreference: async (key: string, missing: unknown) => kept.get(key) ?? missing,
  writePreference: async (key: string, value: unknown) => void kept.set(key, value),
}));
vi.mock('#/platform/permissions', () => ({ checkPermission: vi.fn() }));
vi.mock('#/platform/ownPlugin', () => ({ hasOwnPlugin: () => true, ownPlugin: { ayarla: vi.fn() } }));

beforeEach(() => kept.clear());
const told = () => vi.mocked(ownPlugin.ayarla).mock.lastCall?.[0];

test('asks after calls only when allowed, switched on and permitted', async () => {
  vi.mocked(checkPermission).mockResolvedValue('refused');
  await configureCallTracking(true);
  expect(told()).toEqual({ acik: false, bas: 480, bit: 1260 });

  vi.mocked(checkPermission).mockResolvedValue('granted');
  await configureCallTracking(true);
  expect(told()).toEqual({ acik: true, bas: 480, bit: 1260 });
  await configureCallTracking(false);
  expect(told()?.acik).toBe(false);

  await saveCallTrackingSettings({ enabled: false, start: 1320, end: 360 });
  expect(told()).toEqual({ acik: false, bas: 1320, bit: 360 });
});
