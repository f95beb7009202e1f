import { beforeEach, expect, test, vi } from 'vitest';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import {
  askNotificationPermission,
  markNotificationsAsked,
  notificationPermissionState,
  refreshNotificationPermissionState,
} from '#/notify/notificationPermission';
import { isPhone } from '#/platform/isPhone';
import { checkPermission, openAppSettings, requestPermission } from '#/platform/permissions';

const kept = new Map<string, boolean>();
vi.mock('#/platform/preferences', () => ({
  readPreference: async (key: string, missing: boolean) => kept.get(key) ?? missing,
  writePreference: async (key: string, value: boolean) => void kept.set(key, value),
}));
vi.mock('#/platform/isPhone', () => ({ isPhone: vi.fn(() => true) }));
vi.mock('#/kit/dialogs/showSnackMessage', () => ({ showSnackMessage: vi.fn() }));
vi.mock('#/platform/lifecycle', () => ({ onForeground: vi.fn() }));
vi.mock('#/platform/permissions', () => ({
  checkPermission: vi.fn(),
  requestPermission: vi.fn(),
  openAppSettings: vi.fn(async () => {}),
}));

beforeEach(() => {
  kept.clear();
  vi.clearAllMocks();
  vi.mocked(checkPermission).mockResolvedValue('refusedForGood');
});

test('a fresh installation was not asked; "Şimdi değil" switches off without the system asking', async () => {
  expect(await refreshNotificationPermissionState()).toBe('sorulmadi');
  await markNotificationsAsked();
  expect(notificationPermissionState.get()).toBe('kapali');
  expect(requestPermission).not.toHaveBeenCalled();
});

test('the button lets the system ask once, and then opens the settings', async () => {
  vi.mocked(requestPermission).mockResolvedValue('refusedForGood');
  expect(await askNotificationPermission()).toBe(false);
  expect(openAppSettings).not.toHaveBeenCalled();
  expect(await askNotificationPermission()).toBe(false);
  expect(requestPermission).toHaveBeenCalledTimes(1);
  expect(openAppSettings).toHaveBeenCalledTimes(1);
});

test('a browser has no settings to open: it says where its own are', async () => {
  vi.mocked(isPhone).mockReturnValueOnce(false);
  await askNotificationPermission();
  expect(openAppSettings).not.toHaveBeenCalled();
  expect(vi.mocked(showSnackMessage).mock.lastCall?.[0]).toContain('kilit simgesinden');
});

test('a device that cannot tell has no notifications', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  vi.mocked(checkPermission).mockRejectedValue(new Error('none'));
  expect(await refreshNotificationPermissionState()).toBe('desteklenmiyor');
  expect(await askNotificationPermission()).toBe(false);
});
