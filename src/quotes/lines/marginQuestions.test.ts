import { expect, test } from 'vitest';
import type { LineItem } from '#/model/lineItem';
import { lineLossKey, lossItemsText, quoteMarginKey } from '#/quotes/lines/marginQuestions';

const line = (stokId: string | null, miktar = 2): LineItem => ({
  stokId,
  ad: 'x',
  miktar,
  birim: 'adet',
  birimFiyat: 50,
  birimMaliyet: 0,
});

test('only what the server can know is asked, and again only when it changed', () => {
  const lines = [line('a'), line(null), line('b', 0)];
  expect(quoteMarginKey('', lines, 100)).toBe('|100|a:2|b:0');
  expect(quoteMarginKey('', [line(null)], 100)).toBe('');
  expect(quoteMarginKey('q', [], 100)).toBe('q|100');
  expect(lineLossKey(lines)).toBe('a:2:100');
  expect([lossItemsText([]), lossItemsText(['Kombi']), lossItemsText(['Kombi', 'Petek'])]).toEqual([
    null,
    'Bu kalem zararına: Kombi',
    'Bu kalemler zararına: Kombi, Petek',
  ]);
});
