/*
 * Checks the two halves of counting stock: which lines a count starts with, for the depot and for
 * a vehicle, and which line a scanned bar code points to. Cards and counts go through the models'
 * own readers, so fields left out of a fixture get the readers' defaults. The functions under test
 * are pure, so plain objects in and out are enough.
 */
import { expect, test } from 'vitest';
import { stockCard } from '#/model/stockCard';
import { stockCount } from '#/model/stockCount';
import { stockCustodyFromMap } from '#/model/stockCustody';
import { depotLinesToCount, vehicleLinesToCount } from '#/stock/count/countLines';
import { findCountLineByBarcode } from '#/stock/count/findCountLineByBarcode';

const now = new Date(0);
/**
 * The id doubles as the name unless the fields bring another, so expected lines can be read off
 * the ids.
 */
const card = (id: string, fields = {}) => stockCard.read(id, { ad: id, ...fields }, now);

test('goods of the chosen category are counted in the depot, and what lies in a vehicle there', () => {
  // The leading blank in ' Tesisat' must not hide the card from its category, and 'montaj' stays
  // out in spite of a matching category because it is a service.
  const cards = [
    card('vana', { kategori: ' Tesisat' }),
    card('montaj', { kartTuru: 'hizmet', kategori: 'Tesisat' }),
    card('gaz', { kategori: 'Klima' }),
  ];
  expect(Object.keys(depotLinesToCount(cards, ''))).toEqual(['vana', 'gaz']);
  expect(depotLinesToCount(cards, 'Tesisat')).toEqual({
    vana: { stokId: 'vana', ad: 'vana', birim: 'adet' },
  });

  // A quantity below zero still gives a line, and the line drops the quantity, so the one who
  // counts starts without it. The entry without stokId keeps its own key and gets null.
  const kalemler = {
    s_vana: { stokId: 'vana', ad: 'Vana', birim: 'adet', miktar: 3 },
    'a_bant|rulo': { ad: 'Bant', birim: 'rulo', miktar: 1 },
    s_gaz: { stokId: 'gaz', ad: 'Gaz', birim: 'kg', miktar: -2 },
  };
  expect(vehicleLinesToCount(stockCustodyFromMap('ali', { kalemler }, now))).toEqual({
    s_vana: { stokId: 'vana', ad: 'Vana', birim: 'adet' },
    'a_bant|rulo': { stokId: null, ad: 'Bant', birim: 'rulo' },
    s_gaz: { stokId: 'gaz', ad: 'Gaz', birim: 'kg' },
  });
  expect(vehicleLinesToCount(null)).toEqual({});
});

test('a bar code means one line, or says why not', () => {
  // 'b' and 'c' share a bar code through their cards; 'd' belongs to no card, so no code can reach
  // it.
  const satirlar = {
    a: { stokId: 'vana', ad: 'Vana' },
    b: { stokId: 'boru', ad: 'Boru' },
    c: { stokId: 'dirsek', ad: 'Dirsek' },
    d: { ad: 'Bant' },
    e: { stokId: 'typed', ad: 'Conta' },
    f: { stokId: 'scanned', ad: 'Musluk' },
  };
  const { satirlar: lines } = stockCount.read('s', { satirlar }, now);
  const cards = [
    card('vana', { barkod: ' 869 ' }),
    card('boru', { barkod: '870' }),
    card('dirsek', { barkod: '870' }),
    card('gaz', { barkod: '871' }),
    card('bant'),
    card('typed', { barkod: '012345678905' }),
    card('scanned', { barkod: '0036000291452' }),
  ];
  // In order: blanks around the code, a code on two lines, a card outside this count, nothing
  // read, an unknown code, then leading zeros. A 12-digit code and its 13-digit form with a 0 in
  // front match in both directions, but the 11 digits of the last one match nothing.
  const codes = ['869 ', '870', '871', '', '999', '0012345678905', '036000291452', '12345678905'];
  const found = codes.map((code) => findCountLineByBarcode(lines, cards, code));
  const none = { message: 'Bu barkod bu sayımda yok.' };
  expect(found).toEqual([
    { key: 'a' },
    { message: 'Bu barkod 2 kalemde var; sayıyı elle yaz.' },
    none,
    none,
    none,
    // American products: the package says 12 digits, many scanners 13.
    { key: 'e' },
    { key: 'f' },
    none,
  ]);
});
