import { expect, test } from 'vitest';
import { lineItem } from '#/model/lineItem';
import { stockCard } from '#/model/stockCard';
import { earlierLines, offeredLines } from '#/quotes/lines/earlierLines';
import { formOfLine, withOfferedLine } from '#/quotes/lines/lineForm';

const now = new Date('2026-12-30T09:00:00Z');
const line = (ad: string, birimFiyat: number) => lineItem.read({ ad, birimFiyat }, now, {});
const quotes = [
  { tarih: new Date('2026-01-01'), malzemeler: [line('Vana', 300), line('Bakır boru', 200)] },
  { tarih: new Date('2026-12-01'), malzemeler: [line('BAKIR  boru', 250), line(' ', 1)] },
];

test('the lines used last come first, then the newest quotes; each name once', () => {
  const lines = earlierLines([{ stokId: 's1', ad: 'Conta', birim: 'paket', fiyat: 5 }], quotes);
  expect(lines).toEqual([
    { stokId: 's1', ad: 'Conta', birim: 'paket', fiyat: 5 },
    { stokId: null, ad: 'BAKIR  boru', birim: 'adet', fiyat: 250 },
    { stokId: null, ad: 'Vana', birim: 'adet', fiyat: 300 },
  ]);
});

test('a line is offered at the price of its card today, and with it what was never quoted', () => {
  const card = (id: string, ad: string, satisFiyati: number, birim = 'adet') =>
    stockCard.read(id, { ad, satisFiyati, birim }, now);
  const cards = [
    card('klima', 'Sensira 9.000', 49_170),
    card('koli', 'Vana', 9000, 'koli'),
    card('priz', 'Priz', 0),
    card('kapak', 'Vana kapağı', 40),
  ];
  const lines = [
    { stokId: 'klima', ad: 'Klima, montaj dahil', birim: 'adet', fiyat: 43_900 },
    { stokId: null, ad: 'SENSİRA 9.000', birim: 'adet', fiyat: 41_000 },
    { stokId: null, ad: 'Vana', birim: 'adet', fiyat: 300 },
    { stokId: 'priz', ad: 'Priz', birim: 'adet', fiyat: 90 },
  ];
  const offered = (typed: string) =>
    offeredLines(lines, typed, cards).map((one) => [one.ad, one.fiyat, one.card?.id]);
  expect(offered('')).toEqual([
    ['Klima, montaj dahil', 49_170, 'klima'],
    ['SENSİRA 9.000', 49_170, 'klima'],
    ['Vana', 300, undefined],
    ['Priz', 90, 'priz'],
  ]);
  expect(offered('van')).toEqual([
    ['Vana', 300, undefined],
    ['Vana', 9000, 'koli'],
    ['Vana kapağı', 40, 'kapak'],
  ]);
  // Typed in full, it is worth a tap only for its card.
  expect(offered('vana').map(([, price]) => price)).toEqual([9000, 40]);
  expect(offered('priz')).toEqual([['Priz', 90, 'priz']]);

  const taken = withOfferedLine(formOfLine(undefined, cards), offeredLines(lines, 'klima', cards)[0]!);
  expect(taken).toMatchObject({ stokId: 'klima', ad: 'Klima, montaj dahil', birimFiyat: '49.170' });
});
