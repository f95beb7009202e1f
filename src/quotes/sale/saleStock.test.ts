/*
 * Checks the stock arithmetic and its messages on one card with 5 in stock and 4 of them reserved,
 * then the comparison of two line lists.
 */
import { expect, test } from 'vitest';
import { stockCard } from '#/model/stockCard';
import {
  newSaleLine,
  reservedStockWarning,
  saleLinesDiffer,
  saleStockShortage,
  wantedQuantity,
} from '#/quotes/sale/saleStock';

const now = new Date('2026-12-30T09:00:00Z');
const card = stockCard.read(
  'vana',
  { ad: 'Vana', birim: 'adet', miktar: 5, rezerve: 4, satisFiyati: 90 },
  now,
);

test('all lines of one product are held against the stock, and against what jobs were promised', () => {
  const lines = [newSaleLine(card), { ...newSaleLine(card), miktar: 2 }];
  // Without a place the quantity comes on top of the lines: 1 + 2 + 1 = 4.
  expect(wantedQuantity(lines, 'vana', 1)).toBe(4);
  // Place 1 is the line being changed, so its old 2 is left out: 1 + 4 = 5.
  expect(wantedQuantity(lines, 'vana', 4, 1)).toBe(5);
  const say = (quantity: number, sees = true) => [
    saleStockShortage({ card, quantity }, sees),
    reservedStockWarning({ card, quantity }, sees),
  ];
  expect(say(1)).toEqual([null, null]);
  expect(say(2)).toEqual([null, 'Vana: 4 adet işlere ayrıldı; kullanılabilir 1 adet.']);
  expect(say(5, false)).toEqual([null, 'Vana: bir kısmı planlanan işlere ayrıldı.']);
  // Once the stock itself falls short, the reservation warning keeps silent, so the two messages
  // never come together here.
  expect(say(6)).toEqual(['Vana: stokta 5 adet var.', null]);
  expect(say(6, false)).toEqual(['Vana: stokta yetmiyor.', null]);
  // A service has no stock to run out of, so even -20 doesn't stop it.
  const crane = { ...card, kartTuru: 'hizmet' as const, miktar: -20 };
  expect(saleStockShortage({ card: crane, quantity: 1 }, true)).toBeNull();
  const exact = { ...card, miktar: 0.3, rezerve: 0 };
  // 0.1 + 0.2 is slightly more than 0.3 in floating point; only the tolerance lets it pass.
  expect(saleStockShortage({ card: exact, quantity: 0.1 + 0.2 }, true)).toBeNull();
});

test('only what the customer gets and pays makes two lists differ', () => {
  const line = newSaleLine(card);
  expect(saleLinesDiffer([line], [{ ...line, birimMaliyet: 7 }])).toBe(false);
  expect(saleLinesDiffer([line], [{ ...line, miktar: 2 }])).toBe(true);
  expect(saleLinesDiffer([line], [])).toBe(true);
});
