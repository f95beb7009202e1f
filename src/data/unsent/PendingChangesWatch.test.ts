/*
 * Tests the wording of the pill, and with fake timers the moments at which `PendingChangesWatch`
 * shows and hides it. Before each test a new watch is started on made-up surroundings. `change`
 * replaces the work and then calls the listener that the watch has registered, and a test can swap
 * `idle` to play a busy phone.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { PendingChangesWatch } from '#/data/unsent/PendingChangesWatch';
import { type UnsentWork, unsentWorkText } from '#/data/unsent/unsentWorkText';

const nothing: UnsentWork = { writes: 0, writesStuck: false, photos: 0, refusedPhotos: 0 };

test('the pill says what waits, and what can’t go', () => {
  // `photos` includes the refused ones: 3 with 1 refused leave 2 to send. With 2 photos and 3
  // refused, the text names no more than the 2.
  const said: [Partial<UnsentWork>, string, string][] = [
    [{ writes: 3 }, 'offline', 'Çevrimdışı · 3 değişiklik gönderilecek'],
    [{ writes: 3, photos: 2 }, 'offline', 'Çevrimdışı · 3 değişiklik, 2 fotoğraf gönderilecek'],
    [
      { writesStuck: true, photos: 2, refusedPhotos: 1 },
      'offline',
      'Çevrimdışı · bekleyen değişiklikler, 1 fotoğraf gönderilecek · 1 fotoğraf gönderilemiyor (yetki yok)',
    ],
    [{ photos: 3 }, 'upload', '3 fotoğraf gönderilecek'],
    [
      { photos: 3, refusedPhotos: 1 },
      'upload',
      '2 fotoğraf gönderilecek · 1 fotoğraf gönderilemiyor (yetki yok)',
    ],
    [{ photos: 2, refusedPhotos: 3 }, 'refused', '2 fotoğraf gönderilemiyor (yetki yok)'],
  ];
  for (const [work, icon, text] of said)
    expect(unsentWorkText({ ...nothing, ...work })).toEqual({ icon, text });
});

let work: UnsentWork;
let changed: () => void;
let watch: PendingChangesWatch;
let stop: () => void;
let idle: Promise<void>;
const check = vi.fn();

function change(next: Partial<UnsentWork>) {
  work = { ...work, ...next };
  changed();
}

beforeEach(() => {
  vi.useFakeTimers();
  check.mockClear();
  work = nothing;
  idle = Promise.resolve();
  watch = new PendingChangesWatch({
    unsentWork: () => work,
    listen(listener) {
      changed = listener;
      return () => (changed = () => {});
    },
    onForeground: () => () => {},
    check,
    // A function, so that the watch gets the promise that stands in `idle` when its delay ends,
    // not the one from the start.
    idle: () => idle,
  });
  stop = watch.start();
});
afterEach(() => {
  stop();
  vi.useRealTimers();
});

test('a save that arrives within four seconds is nobody’s worry, however many follow', async () => {
  for (let save = 0; save < 5; save++) {
    change({ writes: 1 });
    // One millisecond short of the patience of 4000. The change to 0 ends the delay, so five such
    // saves don't add up.
    vi.advanceTimersByTime(3999);
    change({ writes: 0 });
  }
  await vi.advanceTimersByTimeAsync(10_000);
  expect(watch.shown.get()).toBe(false);

  change({ writes: 1 });
  vi.advanceTimersByTime(2000);
  // A further write doesn't begin the delay anew: 2000 and 2000 make 4000 since the first one.
  change({ writes: 2 });
  await vi.advanceTimersByTimeAsync(2000);
  expect(watch.shown.get()).toBe(true);
  // Once shown, the pill stays as long as anything waits, be it only a photo.
  change({ writes: 0, photos: 1 });
  expect(watch.shown.get()).toBe(true);
  change({ photos: 0 });
  expect(watch.shown.get()).toBe(false);
});

test('a phone that is busy with its own lists isn’t called off line', async () => {
  let rest = () => {};
  const busy = () => {
    idle = new Promise((resolve) => (rest = resolve));
  };
  busy();
  change({ writes: 1 });
  await vi.advanceTimersByTimeAsync(9000);
  // The delay ran out at 4000 and now waits for `idle`. Hiding forgets that delay, so its late end
  // shows nothing.
  change({ writes: 0 });
  rest();
  await vi.advanceTimersByTimeAsync(9000);
  expect(watch.shown.get()).toBe(false);

  busy();
  change({ writes: 1 });
  await vi.advanceTimersByTimeAsync(9000);
  expect(watch.shown.get()).toBe(false);
  rest();
  // Moves no time on, but lets the code that awaited `idle` run.
  await vi.advanceTimersByTimeAsync(0);
  expect(watch.shown.get()).toBe(true);
});

test('writes from before a restart are looked for, and shown at once when found', () => {
  vi.advanceTimersByTime(3000);
  expect(check).toHaveBeenCalledTimes(1);
  // Stuck writes skip the delay.
  change({ writesStuck: true });
  expect(watch.shown.get()).toBe(true);
  // That makes 33,000 since the start: the periodic check has run once, at 30,000.
  vi.advanceTimersByTime(30_000);
  expect(check).toHaveBeenCalledTimes(2);
  stop();
  vi.advanceTimersByTime(60_000);
  // Neither of the checks due at 60,000 and 90,000 has run, and the ending has hidden the pill.
  expect([check.mock.calls.length, watch.shown.get()]).toEqual([2, false]);
});
