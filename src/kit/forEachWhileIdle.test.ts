import { expect, test, vi } from 'vitest';
import { forEachWhileIdle } from '#/kit/forEachWhileIdle';

test('also a browser that never says when it is idle prepares everything, until it is told to stop', async () => {
  expect(globalThis.requestIdleCallback).toBeUndefined();
  const items = Array.from({ length: 3000 }, (_, index) => index);
  const prepared: number[] = [];
  forEachWhileIdle(items, (item) => prepared.push(item));
  const stopped: number[] = [];
  forEachWhileIdle(items, (item) => stopped.push(item))();
  await vi.waitFor(() => expect(prepared).toEqual(items));
  expect(stopped).toEqual([]);
});
