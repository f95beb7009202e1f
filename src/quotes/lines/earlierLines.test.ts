import { expect, test } from 'vitest';
import { lineItem } from '#/model/lineItem';
import { earlierLines, offeredLines } from '#/quotes/lines/earlierLines';

const now = new Date('2026-12-30T09:00:00Z');
const line = (ad: string, birimFiyat: number) => lineItem.read({ ad, birimFiyat }, now, {});
const quotes = [
  { tarih: new Date('2026-01-01'), malzemeler: [line('Vana', 300), line('Bakır boru', 200)] },
  { tarih: new Date('2026-12-01'), malzemeler: [line('BAKIR  boru', 250), line(' ', 1)] },
];

test('the lines used last come first, then the newest quotes; each name once', () => {
  const lines = earlierLines([{ ad: 'Conta', birim: 'paket', fiyat: 5 }], quotes);
  expect(lines).toEqual([
    { ad: 'Conta', birim: 'paket', fiyat: 5 },
    { ad: 'BAKIR  boru', birim: 'adet', fiyat: 250 },
    { ad: 'Vana', birim: 'adet', fiyat: 300 },
  ]);
  expect(offeredLines(lines, 'bak').map(({ ad }) => ad)).toEqual(['BAKIR  boru']);
  expect(offeredLines(lines, 'vana')).toEqual([]);
});
