import { expect, test } from 'vitest';
import { now } from '#/model/samples.test.support';
import {
  applyPriceAndCostRights,
  offeredCostOf,
  type StockCardRecord,
  salePriceFields,
  stockCard,
  stockCardChanges,
  stockCardCostsFromMap,
  stockCardToMapForWrite,
  stockCostOf,
} from '#/model/stockCard';
import { cardsFallenLow, isLowStock, isOutOfStock, stockAvailabilityText } from '#/model/stockLevel';
import {
  movementKindLabel,
  movementPlaceLabel,
  stockMovement,
  withMovementCosts,
} from '#/model/stockMovement';
import { findItemByNameOrCode, queryThatFinds, stockCardsMatching } from '#/model/stockSearch';
import { type Fields, removed } from '#/model/writes';

const card = (document: Fields, id = 'k1') => stockCard.read(id, document, now);

test('odd values read as an ordinary card in use', () => {
  const odd = { kartTuru: 'Hizmet', kdv: '20', aktif: 'false', birim: '', miktar: '5', sonHareket: 3 };
  expect(card(odd)).toMatchObject({
    kartTuru: 'ticari',
    kdv: 20,
    aktif: true,
    birim: 'adet',
    miktar: 0,
    sonHareket: { tur: '', an: null },
  });
  expect([card({ kdv: 0 }).kdv, card({ aktif: false }).aktif]).toEqual([0, false]);
});

test('an edit writes what was changed, but never the quantity, nor prices that have moved away', () => {
  const one = card({ ad: ' Vana ', miktar: 7, satisFiyati: 90, onay: 'bekliyor' });
  expect(stockCardToMapForWrite(one, true)).toMatchObject({ ad: 'Vana', miktar: 7, onay: 'bekliyor' });
  expect(stockCardToMapForWrite(one, true)).not.toHaveProperty('satisFiyati');

  const edited = { ...one, miktar: 9, kategori: 'Tesisat', satisFiyati: 80, paketFiyati: 900 };
  const changes = (withPrices: boolean, pricesMoved: boolean) =>
    stockCardChanges(one, { ...edited, onay: withPrices ? '' : 'bekliyor' }, { withPrices, pricesMoved });
  // The box is described as a whole.
  const plain = { kategori: 'Tesisat', paketAdi: '', paketMiktari: 0 };
  const approved = { onay: removed, kaynak: removed, isteyen: removed, teklifId: removed };
  expect(changes(false, true)).toEqual(plain);
  expect(changes(true, false)).toEqual({ ...plain, ...approved, satisFiyati: 80 });
  expect(salePriceFields(-50)).toEqual({ satisFiyati: 0 });
});

test('costs and prices appear for who may see them', () => {
  const cards = [card({ alisFiyati: 5, paketFiyati: 50, satisFiyati: 9 })];
  const costs = new Map([['k1', stockCardCostsFromMap({ alisFiyati: 6.9 })]]);
  const prices = new Map([['k1', 12]]);
  const seen = (seesCosts: boolean, seesPrices: boolean) => {
    const [one] = applyPriceAndCostRights(cards, { seesCosts, seesPrices }, costs, prices);
    return [one!.alisFiyati, one!.paketFiyati, one!.satisFiyati];
  };
  expect(seen(true, true)).toEqual([6, 50, 12]);
  expect(seen(false, true)).toEqual([0, 0, 12]);
  expect(seen(true, false)).toEqual([6, 50, 0]);
});

test('low looks at what is free, out at what is there', () => {
  const rows: [Fields, boolean, boolean][] = [
    [{ kritik: 5, miktar: 8, rezerve: 3 }, true, false],
    [{ kritik: 5, miktar: 8, rezerve: 2 }, false, false],
    [{ kritik: 2, miktar: 0 }, true, true],
    [{ kritik: 2, miktar: 1 - 0.7 - 0.3 }, true, true],
    [{ kritik: 0, miktar: 0 }, false, false],
    [{ kritik: 5, miktar: 0, kartTuru: 'hizmet' }, false, false],
    [{ kritik: 5, miktar: 0, onay: 'bekliyor' }, false, false],
  ];
  for (const [document, low, out] of rows) {
    expect([isLowStock(card(document)), isOutOfStock(card(document))]).toEqual([low, out]);
  }
  expect(stockAvailabilityText(card({ miktar: 10, rezerve: 4 }))).toBe(
    'Stokta 10 adet · 4 adet ayrıldı · kullanılabilir 6 adet',
  );
  expect(stockAvailabilityText(card({ miktar: 10, rezerve: 0.0004 }))).toBe('Stokta 10 adet');

  const fell = (before: number, miktar: number) =>
    cardsFallenLow([card({ kritik: 5, miktar })], new Map([['k1', before]])).length === 1;
  expect([fell(10, 4), fell(6, 5), fell(4, 2), fell(4, 8)]).toEqual([true, true, false, false]);
  const used = card({ kritik: 0.7, miktar: 1.1 - 0.4 });
  expect([isLowStock(used), cardsFallenLow([used], new Map([['k1', 1.1]])).length]).toEqual([true, 1]);
  expect(cardsFallenLow([card({ kritik: 5 }, 'new')], new Map())).toEqual([]);
});

test('a card is found by its name before any code', () => {
  const cards = [card({ ad: 'Filtre', kod: 'Vana' }, 'a'), card({ ad: 'VANA', tedarikciKodu: 'A-12' }, 'b')];
  const idOf = (found: StockCardRecord | undefined) => found?.id;
  expect(idOf(findItemByNameOrCode(cards, ' vana '))).toBe('b');
  expect(idOf(findItemByNameOrCode(cards, 'a 12'))).toBe('b');
  expect(findItemByNameOrCode(cards, ' - ')).toBeUndefined();
});

test('words that stand apart on a card find it too, after those that have them together', () => {
  const cards = [
    card({ ad: 'Baymak Lunatec', kategori: 'Kombi', marka: 'Baymak', model: 'L 24' }, 'boiler'),
    card({ ad: 'Kombi hortumu 1,5 m', barkod: '8690001' }, 'hose'),
    card({ ad: 'Daikin Sensira 12.000 BTU' }, 'daikin'),
  ];
  const rows: [query: string, found: string[]][] = [
    ['', ['boiler', 'hose', 'daikin']],
    ['lunatec kombi', ['boiler']],
    ['baymak · l 24', ['boiler']],
    ['kombi h', ['hose']],
    ['m kombi', ['boiler', 'hose']],
    ['hortum 1,5', ['hose']],
    ['daikin 12000', ['daikin']],
    ['12.000', ['daikin']],
    ['8690001', ['hose']],
    ['86 01', []],
    ['baymak klima', []],
  ];
  for (const [query, found] of rows)
    expect(
      stockCardsMatching(cards, query).map(({ id }) => id),
      query,
    ).toEqual(found);
});

test('what a wholesaler adds to the name of a product is left off, but never down to a number', () => {
  const cards = [card({ ad: 'R32 soğutucu gaz' }, 'gas'), card({ ad: 'Boru 10 mm' }, 'pipe')];
  const rows: [text: string, query: string][] = [
    ['R32  SOĞUTUCU GAZ 10 kg', 'R32 SOĞUTUCU GAZ'],
    ['r32', 'r32'],
    ['10 kg bakır', ''],
    ['Küresel vana', ''],
  ];
  for (const [text, query] of rows) expect(queryThatFinds(cards, text), text).toBe(query);
});

test('movements tell what happened where, and cost nothing to who may not know', () => {
  const movement = (document: Fields, id = 'h') => stockMovement.read(id, document, now);
  const rows: [Fields, string, string][] = [
    [{ tur: 'zimmet' }, 'Ustaya teslim', 'Ana depo'],
    [{ tur: 'zimmet', konum: 'arac', aracAd: 'Ekip 1' }, 'Araca teslim', 'Ekip 1 · ekip aracı'],
    [{ tur: 'acilis', konum: 'arac' }, 'Açılış (devir)', 'Usta · araç'],
    [{ tur: 'aktarma', konum: 'Arac' }, 'Düzeltme', 'Ana depo'],
  ];
  for (const [document, kind, place] of rows) {
    expect([movementKindLabel(movement(document)), movementPlaceLabel(movement(document))]).toEqual([
      kind,
      place,
    ]);
  }
  const movements = [movement({ tutar: 5 }, 'old'), movement({}, 'new')];
  const costs = new Map([['new', { id: 'new', birimMaliyet: 2, tutar: -4 }]]);
  expect(withMovementCosts(movements, costs).map((one) => one.tutar)).toEqual([5, -4]);
  expect(withMovementCosts(movements, null).map((one) => one.tutar)).toEqual([0, 0]);
});

test.each([
  ['on the shelf', { miktar: 2, ortalamaMaliyet: 20_000, alisFiyati: 28_000 }, 20_000, 20_000],
  ['sold out', { miktar: 0, ortalamaMaliyet: 20_000, alisFiyati: 28_000 }, 20_000, 28_000],
  ['more sold than was there', { miktar: -1, ortalamaMaliyet: 20_000, alisFiyati: 28_000 }, 20_000, 28_000],
  ['sold out, without a price on its card', { miktar: 0, ortalamaMaliyet: 20_000 }, 20_000, 20_000],
  ['never bought', { miktar: 2, alisFiyati: 28_000 }, 28_000, 28_000],
  ['a service', { kartTuru: 'hizmet', miktar: 1, ortalamaMaliyet: 2500, alisFiyati: 4000 }, 4000, 4000],
])('what is used, and what is offered, costs: %s', (_, fields, used, offered) => {
  const card = stockCard.read('k', fields, new Date(0));
  expect([stockCostOf(card), offeredCostOf(card)]).toEqual([used, offered]);
});
