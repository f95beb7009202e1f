import { LocalNotifications } from '@capacitor/local-notifications';
import { beforeEach, expect, test, vi } from 'vitest';
import { checkPermission } from '#/platform/permissions';

vi.mock('#/platform/permissions', () => ({ checkPermission: vi.fn(async () => 'granted') }));
vi.mock('@capacitor/local-notifications', () => ({
  LocalNotifications: { addListener: vi.fn(), schedule: vi.fn(), cancel: vi.fn(), cancelAll: vi.fn() },
}));

const posted = () =>
  vi.mocked(LocalNotifications.schedule).mock.calls.flatMap(([{ notifications }]) => notifications);

/** Each test starts the application anew. */
async function start(onTap = (_payload: string) => {}) {
  const notifications = await import('#/platform/notifications');
  await notifications.initNotifications(onTap);
  return notifications;
}
beforeEach(() => {
  vi.resetModules();
  vi.clearAllMocks();
});

test('nothing reaches the phone before start-up, or without permission', async () => {
  const notifications = await import('#/platform/notifications');
  await notifications.showLocalNotification('Stok azaldı', '');
  await notifications.cancelAllNotifications();
  expect(LocalNotifications.cancelAll).not.toHaveBeenCalled();

  await notifications.initNotifications(() => {});
  vi.mocked(checkPermission).mockResolvedValueOnce('refused');
  await notifications.showLocalNotification('Stok azaldı', '');
  expect(posted()).toEqual([]);
});

test('the 101st notice takes the place of the first; one with its own id stands apart', async () => {
  const { showLocalNotification } = await start();
  await showLocalNotification('Fotoğraf gönderilemedi', '', '', 1100);
  for (let count = 0; count < 101; count++) await showLocalNotification('Yeni iş', '');
  const ids = posted().map(({ id }) => id);
  expect([ids[0], ids[1], ids[100], ids[101]]).toEqual([1100, 300, 399, 300]);
});

test('a notice that fails to show stops nobody', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const { showLocalNotification } = await start();
  vi.mocked(LocalNotifications.schedule).mockRejectedValueOnce(new Error('full'));
  await expect(showLocalNotification('Yeni iş', '')).resolves.toBeUndefined();
});

test('a tap hands over the payload, "" when there was none', async () => {
  const taps: string[] = [];
  await start((payload) => taps.push(payload));
  const tap = vi.mocked(LocalNotifications.addListener).mock.calls[0]![1] as (action: object) => void;
  tap({ notification: { id: 300, extra: 'takvim' } });
  tap({ notification: { id: 301 } });
  expect(taps).toEqual(['takvim', '']);
});
