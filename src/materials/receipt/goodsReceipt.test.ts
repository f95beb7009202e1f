/*
 * Checks the path from expected goods to typed text and back to numbers, and the threshold for
 * asking about large deliveries. The helpers build one-line inputs, with the damaged field empty
 * unless given.
 */
import { expect, test } from 'vitest';
import { goodsReceiptOf, initialCounts, overDeliveryLines } from '#/materials/receipt/goodsReceipt';

const goods = (miktar: number, birim = 'adet') => ({ ad: 'Vana', miktar, birim });
const count = (sound: string, damaged = '') => ({ sound, damaged });

test('the expected quantity stands ready and reads back as it is', () => {
  const expected = [goods(2.5, 'metre'), goods(0), goods(1250)];
  const counts = initialCounts(expected);
  // Zero becomes an empty field, and 1250 carries no thousands separator.
  expect(counts.map(({ sound }) => sound)).toEqual(['2,5', '', '1250']);
  expect(goodsReceiptOf(counts, ' irsaliye 12 ')).toEqual({
    gelenler: [2.5, 0, 1250].map((gelen) => ({ gelen, hasarli: 0 })),
    not: 'irsaliye 12',
  });
});

test('a count that is no quantity is no receipt', () => {
  expect(goodsReceiptOf([count('1,5', '1')], '')?.gelenler).toEqual([{ gelen: 1.5, hasarli: 1 }]);
  // Each bad text is tried in both fields, since either alone must void the receipt.
  for (const typed of ['-1', 'abc', '1 kutu']) {
    expect(goodsReceiptOf([count(typed)], ''), typed).toBeNull();
    expect(goodsReceiptOf([count('1', typed)], ''), typed).toBeNull();
  }
});

test('more than twice the expected quantity is asked about, damaged goods are not', () => {
  const asks = (expected: number, sound: string, damaged = '') =>
    overDeliveryLines([goods(expected)], goodsReceiptOf([count(sound, damaged)], '')!);
  // Exactly double still passes.
  expect(asks(10, '20', '500')).toEqual([]);
  expect(asks(10, '21')).toEqual(['Vana: beklenen 10 adet, yazdığın 21 adet']);
  // Twice 0 is 0, so a single piece is already too many.
  expect(asks(0, '1')).toHaveLength(1);
});
