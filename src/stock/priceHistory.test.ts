import { expect, test } from 'vitest';
import { quote } from '#/model/quote';
import { priceChartPoints } from '#/stock/priceChartPoints';
import { priceHistoryFromQuotes, priceHistorySummary } from '#/stock/priceHistory';

const day = (number: number) => new Date(Date.UTC(2026, 2, number));
const offer = (
  number: number,
  durum: string,
  ...lines: [stokId: string | null, ad: string, price: number][]
) => ({
  ...quote.read('q', { durum, no: number, musteriAd: 'Ali' }, day(1)),
  tarih: day(number),
  malzemeler: lines.map(([stokId, ad, birimFiyat]) => ({
    stokId,
    ad,
    birimFiyat,
    miktar: 1,
    birim: 'adet',
    birimMaliyet: 0,
  })),
});

test('earlier prices are found by the card or by its name, not in replaced quotes', () => {
  const quotes = [
    offer(9, 'kabul', ['vana', 'Vana', 1200], ['x', ' VANA ', 1100], ['vana', 'Vana', 0]),
    offer(5, 'revize', ['vana', 'Vana', 50]),
    offer(3, 'gonderildi', [null, 'vana', 1000], [null, 'Boru', 7]),
  ];
  const prices = (name: string, id: string | null) =>
    priceHistoryFromQuotes(quotes, name, id).map((entry) => entry.price);
  expect([prices('Vana', 'vana'), prices(' ', 'vana'), prices('', null)]).toEqual([
    [1000, 1200, 1100],
    [1200],
    [],
  ]);
});

test('the last two prices are compared', () => {
  const summary = (...prices: number[]) =>
    priceHistorySummary(
      prices.map((price, index) => ({ price, date: day(index + 1), customerName: '', quoteNumber: '' })),
    );
  expect([summary(1000), summary(5, 1000, 1000), summary(1000, 1200), summary(1200, 1000)]).toEqual([
    '',
    'Son iki teklifte fiyat aynı: 1.000\u00a0₺',
    '1 Mart: 1.000\u00a0₺ → 2 Mart: 1.200\u00a0₺ (+%20)',
    '1 Mart: 1.200\u00a0₺ → 2 Mart: 1.000\u00a0₺ (%-17)',
  ]);
});

test('the chart reaches from edge to edge, and stays in the middle when nothing moved', () => {
  const points = (...entries: [number, number][]) =>
    priceChartPoints(
      entries.map(([date, price]) => ({ date: day(date), price })),
      80,
    );
  expect(points([1, 100], [2, 300], [5, 200])).toEqual([
    { x: 0, y: 72 },
    { x: 0.25, y: 8 },
    { x: 1, y: 40 },
  ]);
  expect(points([1, 100])).toEqual([{ x: 0.5, y: 40 }]);
  expect(points([1, 100], [1, 100]).map(({ x, y }) => [x, y])).toEqual([
    [0, 40],
    [0, 40],
  ]);
});
