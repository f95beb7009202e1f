/*
 * Checks with a fake clock that afterWrites calls back at once when nothing is being saved, else
 * as soon as the count is back at 0, or 15 seconds after it became 1.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { afterWrites, writesUnderway } from '#/data/line/afterWrites';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

test('a list waits until what was saved has arrived, but not for a connection', () => {
  const list = vi.fn();
  afterWrites(list);
  expect(list).toHaveBeenCalledTimes(1);

  writesUnderway.set(1);
  afterWrites(list);
  vi.advanceTimersByTime(14_000);
  expect(list).toHaveBeenCalledTimes(1);
  writesUnderway.set(0);
  expect(list).toHaveBeenCalledTimes(2);

  // Going to 1 again starts the 15 seconds anew.
  writesUnderway.set(1);
  afterWrites(list);
  vi.advanceTimersByTime(15_000);
  expect(list).toHaveBeenCalledTimes(3);
  // Still without one: the next doesn't wait again.
  afterWrites(list);
  expect(list).toHaveBeenCalledTimes(4);
});
