/*
 * Checks how typed quantities and a note turn into a correction, or into none.
 */
import { expect, test } from 'vitest';
import { deliveryCorrectionOf } from '#/materials/technician/deliveryAnswer';

const line = (ad: string, miktar: number) => ({
  ad,
  miktar,
  birim: 'adet',
  stokId: null,
  hazir: true,
  kaynak: '' as const,
});

test('a correction holds every line as it came, and is none when it says nothing new', () => {
  const delivered = [line('Petek', 10), line('Vana', 2)];
  const received = (typed: string[], note = '') =>
    deliveryCorrectionOf(delivered, typed, note)?.lines.map(({ miktar }) => miktar);
  expect(received(['1', '2'])).toEqual([1, 2]);
  // "iki" can't be read, so the delivered 2 stands and nothing has changed.
  expect(received(['10', 'iki'])).toBeUndefined();
  // A difference of 0.0004 lies within the tolerance.
  expect(received(['10,0004', ''])).toBeUndefined();
  expect(received(['10', '2'], 'Biri çizik')).toEqual([10, 2]);
  // Limits apply at both ends.
  expect(received(['-4', '9000000'])).toEqual([0, 1_000_000]);
});
