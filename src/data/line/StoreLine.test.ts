/*
 * Lets pages and lists compete for the one shared storeLine and compares the order in which their
 * questions reach the store. phone() plays that store: it notes a question when it is subscribed
 * to and leaves it open until the test answers by name, so the test decides when a turn ends. Fake
 * timers do the rest. The line and the notes in `kept` outlive a test, so both are emptied after
 * it.
 */
import { firstValueFrom, Observable, Subject, type Subscription } from 'rxjs';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { writesUnderway } from '#/data/line/afterWrites';
import { watchPieces } from '#/data/line/pieces';
import { type ShownList, storeLine } from '#/data/line/StoreLine';
import type { ConfirmedList } from '#/data/query';

const kept = vi.hoisted(() => new Map<string, unknown>());
// The real one pauses for half a second at least; here advancing the clock by 0 is enough.
vi.mock('#/data/line/idle', () => ({ storeIsIdle: async () => {} }));
vi.mock('#/platform/preferences', () => ({
  readPreference: async (key: string, missing: unknown) => kept.get(key) ?? missing,
  writePreference: async (key: string, value: unknown) => void kept.set(key, value),
}));

const open = new Set<Subscription>();
beforeEach(() => void vi.useFakeTimers());
afterEach(async () => {
  for (const listening of open) listening.unsubscribe();
  open.clear();
  kept.clear();
  // A turn that was cut off lets the line go on in a microtask, which has to run before the next
  // test begins.
  await Promise.resolve();
  vi.useRealTimers();
});

/** Notes what the store is asked, in its order; the test answers. */
function phone() {
  const asked: string[] = [];
  const answers = new Map<string, Subject<string>>();
  const ask = (name: string) =>
    new Observable<string>((listener) => {
      asked.push(name);
      const answer = new Subject<string>();
      answers.set(name, answer);
      return answer.subscribe(listener);
    });
  const listen = (source: Observable<unknown>) => {
    const listening = source.subscribe();
    open.add(listening);
    return listening;
  };
  return {
    asked,
    answers: (name: string) => answers.get(name)!.next(name),
    list: (name: string, list: ShownList = {}) => listen(storeLine.inTurn(list, () => ask(name))),
    // A piece is named after the value of its last filter: 'uzun5' has the ids below '5'. Both the
    // piece from 'i' to 'r' and the last one, from 'r' on, are 'uzunr', and `answers` reaches the
    // newer of them. The list as one has no filter and is plain 'uzun'.
    longList: (name: string, list: ShownList = {}) =>
      listen(
        watchPieces(
          { path: name },
          ({ filters = [] }) =>
            new Observable<ConfirmedList<string>>((listener) =>
              ask(`${name}${filters.at(-1)?.[2] ?? ''}`).subscribe((id) =>
                listener.next({ records: [id], confirmed: true, pending: new Set() }),
              ),
            ),
          { isLong: true, ...list },
        ),
      ),
    page: (name: string) => listen(storeLine.atOnce(ask(name))),
  };
}

test('a long list waits for none of its own pieces; a page goes between them, lists that nobody looks at after them', async () => {
  const { asked, answers, list, longList } = phone();
  const shown = { isWanted: false };
  longList('uzun');
  list('kimse bakmıyor');
  list('sayfa', shown);
  await vi.advanceTimersByTimeAsync(0);
  expect(asked).toEqual(['uzun5']);
  // The next piece enters at the front of the line while this one still holds all three places.
  // Only then does the turn end, so 'uzunA' comes before the lists that have waited longer.
  answers('uzun5');
  answers('uzunA');
  expect(asked).toEqual(['uzun5', 'uzunA', 'uzunN']);
  // The line reads `isWanted` at each choice, so changing the object is enough for 'sayfa' to
  // overtake the pieces.
  shown.isWanted = true;
  answers('uzunN');
  expect(asked.slice(3)).toEqual(['sayfa']);
  answers('sayfa');
  for (const piece of ['uzuna', 'uzuni', 'uzunr']) answers(piece);
  expect(asked.slice(4)).toEqual(['uzuna', 'uzuni', 'uzunr', 'uzunr']);
  answers('uzunr');
  expect(asked.slice(8)).toEqual(['kimse bakmıyor']);
});

test('once nobody waits the phone gets a long list as one, and asks for that from then on', async () => {
  const { asked, answers, longList } = phone();
  const first = longList('uzun');
  await vi.advanceTimersByTimeAsync(0);
  for (const piece of ['5', 'A', 'N', 'a', 'i', 'r']) answers(`uzun${piece}`);
  answers('uzunr');
  await vi.advanceTimersByTimeAsync(0);
  expect(asked.slice(7)).toEqual(['uzun']);
  answers('uzun');
  await vi.advanceTimersByTimeAsync(0);
  first.unsubscribe();

  // The confirmed answer to 'uzun' left a note in `kept`, which makes this one skip the pieces.
  longList('uzun');
  await vi.advanceTimersByTimeAsync(0);
  expect(asked.slice(8)).toEqual(['uzun']);
});

test('whoever signs in next finds the line empty and all places free, also after a long list in the middle of its pieces', async () => {
  const first = phone();
  // 'a' takes one place of three, so the long list doesn't fit, and 'b' doesn't slip past it.
  const session = [first.list('a'), first.longList('uzun'), first.list('b')];
  first.answers('a');
  await vi.advanceTimersByTimeAsync(0);
  first.answers('uzun5');
  expect(first.asked).toEqual(['a', 'uzun5', 'uzunA']);
  for (const listening of session) listening.unsubscribe();

  const second = phone();
  for (const name of ['a', 'b', 'c', 'd']) second.list(name);
  await Promise.resolve();
  expect([first.asked.length, second.asked]).toEqual([3, ['a', 'b', 'c']]);
  // The time of those before doesn't end the turns of these.
  vi.advanceTimersByTime(1_999);
  expect(second.asked).toHaveLength(3);
});

test('a page asks at once; until it is answered only lists begin that a page shows', () => {
  const { asked, answers, list, page } = phone();
  for (const name of ['a', 'b', 'c', 'd']) list(name);
  page('para');
  expect(asked).toEqual(['a', 'b', 'c', 'para']);
  // All three places are free now, but 'para' is still open: 'd' has to wait, while 'gün' may
  // begin.
  for (const name of ['a', 'b', 'c']) answers(name);
  list('gün', { isWanted: true });
  expect(asked.slice(4)).toEqual(['gün']);
  answers('para');
  expect(asked.slice(5)).toEqual(['d']);

  // One that nobody answers, and one whose page was closed.
  page('cevapsız');
  const closed = page('kapandı');
  answers('gün');
  answers('d');
  list('e');
  closed.unsubscribe();
  // A page's question is given up after 20 seconds like a long list, not after 2 like a short one.
  vi.advanceTimersByTime(19_999);
  expect(asked).not.toContain('e');
  vi.advanceTimersByTime(1);
  expect(asked).toContain('e');
});

test('no list begins while something is being saved', () => {
  const { asked, answers, list } = phone();
  for (const name of ['a', 'b', 'c', 'd']) list(name, { isWanted: true });
  writesUnderway.set(1);
  answers('a');
  answers('b');
  // Two places are free, yet 'd' waits for the save. The second answer finds the line already held
  // and adds no second wait.
  expect(asked).toHaveLength(3);
  writesUnderway.set(0);
  expect(asked).toHaveLength(4);
});

test('a failure ends a turn as an answer does', async () => {
  const { asked, list } = phone();
  const failing = storeLine.inTurn({ isLong: true }, () => new Observable((to) => to.error(new Error('x'))));
  await expect(firstValueFrom(failing)).rejects.toThrow('x');
  // Being long, 'a' needs all three places, so it would not be asked if the failed turn still held
  // them.
  list('a', { isLong: true });
  expect(asked).toEqual(['a']);
});
