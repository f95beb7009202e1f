import { expect, test } from 'vitest';
import { stockCard } from '#/model/stockCard';
import { stockListSheet } from '#/stock/table/exportStockListXlsx';
import {
  autoHiddenWarehouseColumns,
  availableWarehouseColumns,
  visibleWarehouseColumns,
  type WarehouseSight,
  warehouseColumnCatalogue,
} from '#/stock/table/warehouseColumns';
import { buildWarehouseRows, toWarehouseRows, type WarehouseView } from '#/stock/table/warehouseRows';

const moved = { tur: 'giris', an: { toDate: () => new Date('2025-01-07T09:00:00Z') } };
const card = (id: string, fields = {}) => stockCard.read(id, { ad: id, ...fields }, new Date(0));
const cards = [
  card('Vana', {
    miktar: 10,
    rezerve: 4,
    kritik: 8,
    alisFiyati: 120,
    kategori: 'Tesisat',
    sonHareket: moved,
  }),
  card('Çivi', { miktar: 2.5, birim: 'kg', ortalamaMaliyet: 3, kategori: 'Tesisat' }),
  card('Montaj', {
    kartTuru: 'hizmet',
    miktar: -20,
    alisFiyati: 500,
    satisFiyati: 900,
    kategori: 'İşçilik',
  }),
  card('Şalter', { miktar: 3, rezerve: 5, kategori: 'Elektrik' }),
];
const vehicles = new Map([['Çivi', 1.5]]);
const all: WarehouseView = { sortBy: 'ad', ascending: true, category: '', place: 'hepsi', onlyLow: false };
const namesOf = (view: Partial<WarehouseView>, query = '') =>
  buildWarehouseRows(cards, vehicles, query, { ...all, ...view }).map((row) => row.id);
const everything: WarehouseSight = {
  seesCosts: true,
  seesPrices: true,
  managesStock: true,
  accountsStock: true,
  seesStock: true,
  knowsVehicles: true,
};

test('a row says what lies where, and nothing where there is nothing to say', () => {
  const texts = toWarehouseRows(cards, vehicles).map((row) =>
    warehouseColumnCatalogue.map((column) => (column.text(row) || '—').replace('\u00a0', ' ')).join(' | '),
  );
  expect(texts).toEqual([
    '— | Tesisat | 10 adet | — | 4 adet | 6 adet | 120 ₺ | — | 1.200 ₺ | Stok girişi · 7 Ocak 2025 | 8 adet | — | —',
    '— | Tesisat | 2,5 kg | 1,5 kg | — | 2,5 kg | 3 ₺ | — | 8 ₺ | — | — | — | —',
    '— | İşçilik | — | — | — | — | 500 ₺ | 900 ₺ | 0 ₺ | — | — | — | —',
    '— | Elektrik | 3 adet | — | 5 adet | -2 adet | — | — | 0 ₺ | — | — | — | —',
  ]);
});

test('rows are filtered, and sorted by any column; equal ones by name', () => {
  expect(namesOf({})).toEqual(['Çivi', 'Montaj', 'Şalter', 'Vana']);
  expect(namesOf({ sortBy: 'kategori', ascending: false })).toEqual(['Çivi', 'Vana', 'Montaj', 'Şalter']);
  expect(namesOf({ sortBy: 'deger', ascending: false })).toEqual(['Vana', 'Çivi', 'Montaj', 'Şalter']);
  expect(namesOf({ sortBy: 'son' }).at(-1)).toBe('Vana');
  expect(namesOf({ category: 'Tesisat', onlyLow: true })).toEqual(['Vana']);
  expect(namesOf({ place: 'arac' })).toEqual(['Çivi']);
  expect(namesOf({}, 'salter')).toEqual(['Şalter']);
});

test('columns follow the person and what there is, until somebody chooses', () => {
  const keysOf = (sight: Partial<WarehouseSight>, choice: string[] | null = null) => {
    const available = availableWarehouseColumns({ ...everything, ...sight });
    const hidden = autoHiddenWarehouseColumns(available, toWarehouseRows(cards, vehicles));
    const columns = visibleWarehouseColumns(available, choice && new Set(choice), hidden);
    return columns.map(({ key }) => key).join(' ');
  };
  expect(keysOf({})).toBe('kategori depo arac ayrilan kullanilabilir maliyet satis deger son');
  expect(keysOf({ seesCosts: false, knowsVehicles: false, managesStock: false })).toBe(
    'kategori depo ayrilan kullanilabilir satis son',
  );
  expect(keysOf({ seesStock: false, managesStock: false, accountsStock: false })).toBe(
    'kategori maliyet satis deger',
  );
  expect(keysOf({ seesCosts: false }, ['deger', 'barkod', 'kod'])).toBe('kod barkod');
  expect(keysOf({}, [])).toBe('');
});

test('a sheet holds raw figures, and the unit at the end', () => {
  const rows = buildWarehouseRows(cards, undefined, 'vana', all);
  const chosen = new Set(['kod', 'arac', 'ayrilan', 'son']);
  const columns = warehouseColumnCatalogue.filter(({ key }) => chosen.has(key));
  expect(stockListSheet(rows, columns)).toEqual([
    ['Ürün', 'Kod', 'Araçlarda', 'Ayrılan', 'Son hareket', 'Birim'],
    ['Vana', '', 0, 4, 'Stok girişi · 07.01.2025', 'adet'],
  ]);
});
