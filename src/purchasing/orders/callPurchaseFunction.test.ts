/*
 * Checks with a fake server that a step keeps its request id until an answer arrives, and gets a
 * new one after that.
 */
import { expect, test, vi } from 'vitest';
import { callPurchaseFunction } from '#/purchasing/orders/callPurchaseFunction';

/**
 * Vitest moves vi.mock above the imports, so what its factory uses has to be hoisted too.
 */
const server = vi.hoisted(() => ({ callFunction: vi.fn(), ids: 0 }));
vi.mock('#/data/cloudFunctions', () => ({
  callFunction: server.callFunction,
  newRequestId: () => `id${++server.ids}`,
}));
const sentIds = () => server.callFunction.mock.calls.map(([, , options]) => options.requestId);

test('a delivery whose answer was lost is sent again as the same one; the next delivery is another', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  // kabulSayisi is part of the request, so equal goods in a later delivery make another step.
  const five = (kabulSayisi: number) => ({ id: 'p', gelenler: [{ gelen: 5, hasarli: 0 }], kabulSayisi });
  server.callFunction.mockRejectedValueOnce(new Error('lost')).mockResolvedValue({ durum: 'kismen' });
  expect(await callPurchaseFunction('kabul', five(0))).toBeUndefined();
  expect(await callPurchaseFunction('kabul', five(0))).toEqual({ durum: 'kismen' });
  await callPurchaseFunction('kabul', five(1));
  await callPurchaseFunction('kabul', five(1));
  expect(sentIds()).toEqual(['id1', 'id1', 'id2', 'id3']);
});
