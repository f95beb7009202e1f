/*
 * Checks with fake time that `soon` hands over a list that arrives while it waits, and an empty
 * array for one that never does.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { SharedList } from '#/data/SharedList';
import { soon } from '#/data/soon';

afterEach(() => void vi.useRealTimers());

test('an action waits for a list that is on its way, also for one that begins empty, but not for ever', async () => {
  vi.useFakeTimers();
  const [prices, cards] = [
    new SharedList<readonly string[]>([]),
    new SharedList<string[] | undefined>(undefined),
  ];
  const both = Promise.all([soon(prices), soon(cards)]);
  await vi.advanceTimersByTimeAsync(2000);
  prices.next(['Montaj']);
  // With the 2000 before, this fills the eight seconds of patience.
  await vi.advanceTimersByTimeAsync(6000);
  expect(await both).toEqual([['Montaj'], []]);
});
