import { expect, test } from 'vitest';
import { stockCard } from '#/model/stockCard';
import { stockMovement } from '#/model/stockMovement';
import { statementSummary } from '#/stock/movements/buildStockStatementPdf';
import { cardCostText, movementAmount, movementDetail } from '#/stock/movements/movementRowTexts';
import {
  computeStatementTotals,
  movementsIn,
  prepareStatementRows,
} from '#/stock/movements/prepareStatementRows';
import { statementSpreadsheetRows } from '#/stock/movements/statementSpreadsheetRows';

const at = (minute: number) => new Date(Date.UTC(2026, 2, 3, 11, minute));
const movement = (fields: object, minute = 0) => ({
  ...stockMovement.read('m', { birim: 'adet', yapan: 'Can', ...fields }, at(0)),
  tarih: at(minute),
});
/** Newest first, as they are loaded. */
const handedOver = [
  movement({ tur: 'maliyet', tutar: -40, birimMaliyet: -4, kaynak: 'F12' }, 9),
  movement({ tur: 'zimmet', miktar: 5, sonra: 5, konum: 'arac', ustaAd: 'Ali', kaynak: 't1' }, 5),
  movement({ tur: 'zimmet', miktar: -5, sonra: 7, kaynak: 't1' }, 5),
  movement({ tur: 'giris', miktar: 12, sonra: 12 }, 1),
];

test('what only moved into a vehicle neither came nor went', () => {
  const { rows } = prepareStatementRows(handedOver, false);
  expect(rows.map(({ miktar }) => miktar)).toEqual([12, -5, 5]);
  expect(computeStatementTotals(rows)).toEqual({ in: 12, out: 0, moved: 5 });
  expect(computeStatementTotals(movementsIn(rows, 'depo'))).toEqual({ in: 12, out: 5, moved: 0 });
  expect(statementSummary({ rows, seesCosts: false }, 'adet')).toBe(
    '3 hareket · toplam giriş 12 adet · toplam çıkış 0 adet · depo ve araçlar arası aktarım 5 adet (toplamlara girmez)',
  );
  // Five left, three arrived: two are missing.
  const short = [movement({ tur: 'aktarma', miktar: -5 }), movement({ tur: 'aktarma', miktar: 3 })];
  expect(computeStatementTotals(short)).toEqual({ in: 0, out: 2, moved: 3 });
});

test('the sheet names places only where there are vehicles, and costs only to whoever sees them', () => {
  expect(statementSpreadsheetRows(prepareStatementRows(handedOver, true), 'adet').slice(-2)).toEqual([
    ['03.03.2026 14:05', 'Araca teslim', 'Ali · araç', '', 'Can', 5, null, 5, null, null],
    ['03.03.2026 14:09', 'Maliyet düzeltme', 'Ana depo', 'fatura F12', 'Can', null, null, 0, -4, -40],
  ]);
  expect(statementSpreadsheetRows(prepareStatementRows(handedOver.slice(-1), false), ' ')).toEqual([
    ['Tarih', 'Hareket', 'Açıklama', 'Yapan', 'Giriş', 'Çıkış', 'Kalan'],
    ['03.03.2026 14:01', 'Stok girişi', '', 'Can', 12, null, 12],
  ]);
});

test('a row says how much moved, and hides costs from who may not see them', () => {
  const [corrected, , out] = handedOver;
  const amounts = [true, false].map((seesCosts) => movementAmount(corrected!, seesCosts));
  expect([
    ...amounts,
    movementAmount(out!, false),
    movementAmount(movement({ tur: 'sayim' }), false),
  ]).toEqual(['−40\u00a0₺', 'miktar değişmedi', '−5 adet', '−0 adet']);
  const card = stockCard.read('k', { birim: 'adet' }, at(0));
  const detail = (now: Date) =>
    movementDetail(corrected!, { card, seesCosts: true, namesPlaces: false }, now);
  expect(detail(at(30))).toBe('3 Mart 14:09 · fatura F12 · Can · −4\u00a0₺/adet');
  expect(detail(new Date('2028-03-01T09:00:00Z'))).toContain('3 Mart 2026 14:09 · ');
  const cost = (ortalamaMaliyet: number, alisFiyati: number) =>
    cardCostText({ ortalamaMaliyet, alisFiyati, birim: 'adet' }).replaceAll('\u00a0', ' ');
  expect([cost(0, 90), cost(80, 90), cost(80, 80), cost(0, 0)]).toEqual([
    'Maliyet: son alış 90 ₺/adet',
    'Ortalama maliyet 80 ₺/adet · son alış 90 ₺',
    'Ortalama maliyet 80 ₺/adet',
    '',
  ]);
});
