import { Observable, type Observer } from 'rxjs';
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { LiveLists } from '#/account/LiveLists';
import { type ShownList, storeLine } from '#/data/line/StoreLine';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';

vi.mock('#/kit/dialogs/showSnackMessage', () => ({ showSnackMessage: vi.fn() }));

const retrying = 'Bazı kayıtlar okunamadı; yeniden deneniyor.';
const givenUp =
  'Bazı kayıtlar okunamadı. İnterneti kontrol edip yeniden dene; düzelmezse destek hattına yaz.';

/** The phone's line is one for all sessions: each test leaves it empty. */
function liveLists() {
  const live = new LiveLists();
  onTestFinished(() => live.stop());
  return live;
}

beforeEach(() => {
  vi.useFakeTimers({ now: new Date('2026-03-20') });
  vi.spyOn(console, 'error').mockImplementation(() => {});
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
  vi.mocked(showSnackMessage).mockClear();
});

/** A list whose results and failures the test decides; `asked` counts how often it was begun. */
function source(shown: ShownList = {}) {
  let listener: Observer<string>;
  const answers = new Observable<string>((next) => {
    list.asked++;
    listener = next;
  });
  const list = {
    ...shown,
    asked: 0,
    // A long list takes its turns itself.
    ask: (): Observable<string> => (list.isLong ? storeLine.inTurn(list, () => answers) : answers),
    arrives: (value: string) => listener.next(value),
    fails: (code: string) => listener.error(Object.assign(new Error(code), { code })),
  };
  return list;
}

/** Follows the lists in their order. What it gives back names those that were begun. */
function follow(live: LiveLists, lists: Record<string, ReturnType<typeof source>>) {
  for (const [name, list] of Object.entries(lists)) live.listenWithRetry(name, list.ask, () => {}, list);
  return () => Object.keys(lists).filter((name) => lists[name]!.asked);
}

const said = () => vi.mocked(showSnackMessage).mock.calls.flat();

test('a failing list is asked for three times more, then when the person says so', () => {
  const live = liveLists();
  const [list, taken] = [source(), [] as string[]];
  live.listenWithRetry('musteriler', list.ask, (value) => taken.push(value));
  list.arrives('bir');
  for (const attempt of [1, 2, 3]) {
    list.fails('unavailable');
    expect(live.readErrorBanner.value).toBe(retrying);
    vi.advanceTimersByTime(9_999);
    expect(list.asked).toBe(attempt);
    vi.advanceTimersByTime(1);
    expect(list.asked).toBe(attempt + 1);
  }
  expect(said()).toEqual([retrying]);
  list.fails('unavailable');
  expect(live.readErrorBanner.value).toBe(givenUp);
  expect(said()).toEqual([retrying, givenUp]);
  vi.advanceTimersByTime(60_000);
  expect(list.asked).toBe(4);

  live.retryFailedSubscriptions();
  expect([list.asked, live.readErrorBanner.value]).toEqual([5, undefined]);
  list.fails('unavailable');
  expect(live.readErrorBanner.value).toBe(retrying);
  live.retryFailedSubscriptions();
  vi.advanceTimersByTime(10_000);
  expect(list.asked).toBe(6);
  list.arrives('iki');
  expect([taken, live.readErrorBanner.value]).toEqual([['bir', 'iki'], undefined]);
});

test('a refusal is final at once; the notice stays until the last failed list is back', () => {
  const live = liveLists();
  const [refused, other] = [source(), source()];
  live.listenWithRetry('stok', refused.ask, () => {});
  live.listenWithRetry('cihazlar', other.ask, () => {});
  refused.fails('permission-denied');
  expect(live.readErrorBanner.value).toBe(givenUp);
  other.fails('unavailable');
  expect(said()).toEqual([givenUp]);
  vi.advanceTimersByTime(10_000);
  expect([refused.asked, other.asked]).toEqual([1, 2]);
  other.arrives('x');
  expect(live.readErrorBanner.value).toBe(retrying);
  live.retryFailedSubscriptions();
  refused.arrives('x');
  expect(live.readErrorBanner.value).toBeUndefined();
});

test('nothing is known to be missing before every list in which it could be has answered, a failed one at its next try', () => {
  const live = liveLists();
  const [first, failing] = [source(), source()];
  live.listenWithRetry('stok', first.ask, () => {});
  live.listenWithRetry('cihazlar', failing.ask, () => {});
  live.listenWithRetry('kabulSatislar', source().ask, () => {}, { isOnlyAddedUp: true });
  failing.fails('unavailable');
  first.arrives('x');
  expect(live.haveAnswered.value).toBe(false);
  vi.advanceTimersByTime(10_000);
  failing.arrives('x');
  expect(live.haveAnswered.value).toBe(true);
});

test('a stopped session asks for nothing more', () => {
  const live = liveLists();
  const list = source();
  live.listenWithRetry('stok', list.ask, () => {});
  list.fails('unavailable');
  live.stop();
  vi.advanceTimersByTime(10_000);
  live.retryFailedSubscriptions();
  live.listenWithRetry('stok', list.ask, () => {});
  expect(list.asked).toBe(1);
});

test('a few lists are asked for at a time, what a page shows first; one that nobody answers holds up none for long', () => {
  const live = liveLists();
  const [musteriler, randevular, stok] = [source(), source(), source()];
  const [teklifler, kasa, cihazlar] = [source(), source(), source()];
  const asked = follow(live, { musteriler, randevular, stok, teklifler, kasa, cihazlar });
  expect(asked()).toEqual(['musteriler', 'randevular', 'stok']);
  cihazlar.isWanted = true;
  randevular.arrives('x');
  randevular.arrives('y');
  expect(asked()).toEqual(['musteriler', 'randevular', 'stok', 'cihazlar']);
  cihazlar.fails('permission-denied');
  expect(asked()).toEqual(['musteriler', 'randevular', 'stok', 'teklifler', 'cihazlar']);
  vi.advanceTimersByTime(2_000);
  expect(asked()).toEqual(['musteriler', 'randevular', 'stok', 'teklifler', 'kasa', 'cihazlar']);
});

test('a long list comes alone, also at its next try: beside others a page would wait for all of them', () => {
  const live = liveLists();
  const [stok, cihazlar] = [source(), source()];
  const [musteriler, teklifler] = [source({ isLong: true }), source({ isLong: true })];
  const asked = follow(live, { stok, musteriler, teklifler, cihazlar });
  expect(asked()).toEqual(['stok']);
  stok.arrives('x');
  expect(asked()).toEqual(['stok', 'musteriler']);
  teklifler.isWanted = true;
  vi.advanceTimersByTime(2_000);
  expect(asked()).toEqual(['stok', 'musteriler']);
  musteriler.arrives('x');
  expect(asked()).toEqual(['stok', 'musteriler', 'teklifler']);
  vi.advanceTimersByTime(20_000);
  expect(asked()).toEqual(['stok', 'musteriler', 'teklifler', 'cihazlar']);

  musteriler.fails('unavailable');
  vi.advanceTimersByTime(10_000);
  const later = source();
  live.listenWithRetry('sonraki', later.ask, () => {});
  expect([musteriler.asked, later.asked]).toEqual([2, 0]);
});
