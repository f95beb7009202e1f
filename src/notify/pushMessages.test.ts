import { beforeEach, expect, test, vi } from 'vitest';
import { commitWrites } from '#/data/writeBatch';
import { pendingHomeTarget } from '#/kit/pages/pendingHomeTarget';
import type { Write } from '#/model/writes';
import { startPushForUser, unregisterPushToken } from '#/notify/pushMessages';
import { onForeground } from '#/platform/lifecycle';
import { showLocalNotification } from '#/platform/notifications';
import { deletePushToken, listenForPush, pushToken } from '#/platform/push';

vi.mock('#/data/store', () => ({ store: {} }));
vi.mock('#/data/writeBatch', () => ({ commitWrites: vi.fn(async () => {}) }));
vi.mock('#/account/deviceIdentity', () => ({ loadDeviceIdentity: async () => ({ id: 'a_1', name: '' }) }));
vi.mock('#/platform/lifecycle', () => ({ onForeground: vi.fn(() => () => {}) }));
vi.mock('#/platform/notifications', () => ({ showLocalNotification: vi.fn(async () => {}) }));
vi.mock('#/platform/push', () => ({
  pushToken: vi.fn(async () => 'eski'),
  deletePushToken: vi.fn(async () => {}),
  listenForPush: vi.fn(async () => async () => {}),
}));

const written = () =>
  vi.mocked(commitWrites).mock.calls.map(([, [write]]) => {
    const { path, ...rest } = write as Write;
    return `${'delete' in rest ? 'silindi' : 'yazıldı'} ${path.replace('/bildirimJetonlari/', ': ')}`;
  });
const listeners = () => vi.mocked(listenForPush).mock.calls.at(-1)![0];

beforeEach(async () => {
  vi.useFakeTimers({ now: new Date('2026-12-30T09:00:00Z') });
  await unregisterPushToken('usta');
  vi.clearAllMocks();
});

test('a phone has one token per person: a new one replaces the old, a late one is not written', async () => {
  await startPushForUser('usta');
  await startPushForUser('usta');
  expect(listenForPush).toHaveBeenCalledTimes(1);
  const { onToken } = listeners();
  onToken('yeni');
  await vi.advanceTimersByTimeAsync(0);
  expect(written()).toEqual([
    'yazıldı users/usta: eski',
    'yazıldı users/usta: yeni',
    'silindi users/usta: eski',
  ]);

  await unregisterPushToken('usta');
  onToken('geç');
  await vi.advanceTimersByTimeAsync(0);
  expect(written().slice(3)).toEqual(['silindi users/usta: yeni']);
  expect(deletePushToken).toHaveBeenCalled();
});

test('a home that opens again after its sign-in was closed gets messages again', async () => {
  await startPushForUser('usta');
  await unregisterPushToken('usta');
  await startPushForUser('usta');
  expect(written()).toEqual([
    'yazıldı users/usta: eski',
    'silindi users/usta: eski',
    'yazıldı users/usta: eski',
  ]);
});

test('after a session that ended by itself the phone has no address, and nobody’s record is touched', async () => {
  await startPushForUser('usta');
  vi.mocked(commitWrites).mockClear();
  await unregisterPushToken(null);
  expect(deletePushToken).toHaveBeenCalledTimes(1);
  expect(written()).toEqual([]);
  await startPushForUser('usta');
  expect(written()).toEqual(['yazıldı users/usta: eski']);
});

test('signing out while the phone still prepares leaves nobody listening', async () => {
  const stop = vi.fn(async () => {});
  vi.mocked(listenForPush).mockImplementationOnce(async () => {
    await unregisterPushToken('usta');
    return stop;
  });
  await startPushForUser('usta');
  expect(stop).toHaveBeenCalledTimes(1);
  expect(written()).toEqual([]);
});

test('the token is written again on the first return of a new day in Turkey', async () => {
  await startPushForUser('usta');
  const comeBack = vi.mocked(onForeground).mock.calls[0]![0];
  comeBack();
  vi.setSystemTime(new Date('2026-12-30T21:05:00Z'));
  comeBack();
  comeBack();
  await vi.advanceTimersByTimeAsync(0);
  expect(written()).toEqual(['yazıldı users/usta: eski', 'yazıldı users/usta: eski']);
});

test('signing out goes on without a connection, also when no home had been open', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  vi.mocked(pushToken).mockResolvedValueOnce('eski');
  vi.mocked(commitWrites).mockReturnValueOnce(new Promise(() => {}));
  const done = vi.fn();
  void unregisterPushToken('usta').then(done);
  await vi.advanceTimersByTimeAsync(3_000);
  expect(done).toHaveBeenCalled();
  expect(written()).toEqual(['silindi users/usta: eski']);
});

test('a message in front of the person is shown; a tapped one opens its page', async () => {
  await startPushForUser('usta');
  const { onMessage, onOpened } = listeners();
  onMessage({ data: { hedef: 'sayim' } });
  onMessage({ body: 'Yeni iş', data: { hedef: 'bugun' } });
  expect(vi.mocked(showLocalNotification).mock.calls).toEqual([['Ortafel', 'Yeni iş', 'bugun']]);
  onOpened({ data: { rota: 'takvim' } });
  expect(pendingHomeTarget.get()).toBe('takvim');
});
