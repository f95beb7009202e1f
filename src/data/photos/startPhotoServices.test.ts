import type { Auth } from 'firebase/auth';
import { expect, test, vi } from 'vitest';
import { pendingWritesCounter } from '#/data/pendingWrites';
import { clearPhotoCaches } from '#/data/photos/photoCaches';
import { photoQueue } from '#/data/photos/photoQueue';
import { startPhotoServices } from '#/data/photos/startPhotoServices';

vi.mock('#/data/pendingWrites', async () => {
  const { sharedValue } = await import('#/kit/sharedValue');
  return { pendingWritesCounter: sharedValue(0) };
});
vi.mock('#/data/photos/photoCaches', () => ({ clearPhotoCaches: vi.fn(async () => {}) }));
vi.mock('#/platform/lifecycle', () => ({ onForeground: () => {} }));
vi.mock('#/data/photos/photoQueue', () => ({
  photoQueue: {
    ensurePhotoQueueLoaded: async () => {},
    runPhotoUploadPass: vi.fn(async () => {}),
    countPendingPhotosOfUser: vi.fn(() => 1),
  },
}));

test('photos are tried when somebody signs in and when writes get through, not at every write', () => {
  vi.useFakeTimers();
  const passes = vi.mocked(photoQueue.runPhotoUploadPass);
  const passesDuring = (action: () => void) => {
    passes.mockClear();
    action();
    return passes.mock.calls.map(([options]) => options);
  };
  const writesArrive = () => {
    for (const count of [2, 1, 0]) pendingWritesCounter.set(count);
  };

  let tell = (_person: { uid: string } | null) => {};
  startPhotoServices({ onAuthStateChanged: (listener: typeof tell) => (tell = listener) } as unknown as Auth);
  expect(passesDuring(() => tell({ uid: 'hasan' }))).toEqual([{ force: true, refusedToo: true }]);
  expect(passesDuring(writesArrive)).toEqual([{ force: true }]);
  vi.advanceTimersByTime(30_000);
  expect(passesDuring(writesArrive)).toEqual([]);
  vi.advanceTimersByTime(1);
  vi.mocked(photoQueue.countPendingPhotosOfUser).mockReturnValueOnce(0);
  expect(passesDuring(writesArrive)).toEqual([]);
  expect(passesDuring(writesArrive)).toEqual([{ force: true }]);

  expect(clearPhotoCaches).not.toHaveBeenCalled();
  tell(null);
  expect(clearPhotoCaches).toHaveBeenCalledOnce();
  vi.useRealTimers();
});
