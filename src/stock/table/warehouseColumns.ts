import { formatDateDdMmYyyy, formatDayNearNow } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { formatQuantityWithUnit } from '#/kit/text/numbers';
import { leastQuantity } from '#/model/materialLine';
import type { UserRights } from '#/model/rights';
import { type StockCardRecord, stockCostOf } from '#/model/stockCard';
import { availableQuantity, isServiceCard } from '#/model/stockLevel';
import { movementKindLabel } from '#/model/stockMovement';
import { stockCardValue } from '#/stock/stockCardValue';

/** A product with what lies of it in the vehicles. */
export interface WarehouseRow {
  id: string;
  card: StockCardRecord;
  /** Null when nobody told: not yet, or not to this person. */
  inVehicles: number | null;
}

export interface WarehouseColumn {
  key: string;
  title: string;
  width: number;
  isText?: boolean;
  /** Only shown once somebody has chosen it. */
  isExtra?: boolean;
  /** "" where there is nothing to say. */
  text: (row: WarehouseRow) => string;
  /** Raw, for sorting and for the sheet. */
  value: (row: WarehouseRow) => string | number;
  /** Where the sheet holds something else. */
  exported?: (row: WarehouseRow) => string | number;
}

const quantityText = ({ card }: WarehouseRow, quantity: number) =>
  formatQuantityWithUnit(card.birim, quantity);
const unlessZero = (row: WarehouseRow, quantity: number) =>
  Math.abs(quantity) > leastQuantity ? quantityText(row, quantity) : '';
/** Of a service nothing lies anywhere. */
const ofGoods = (row: WarehouseRow, quantity: number) =>
  isServiceCard(row.card) ? '' : quantityText(row, quantity);
const countedOf = (card: StockCardRecord, quantity: number) => (isServiceCard(card) ? 0 : quantity);
const price = (amount: number) => (amount < 1 ? '' : formatLira(amount));
const reserved = ({ card }: WarehouseRow) => Math.max(card.rezerve, 0);

function lastMovement({ card }: WarehouseRow, format: (date: Date) => string): string {
  const { tur, an } = card.sonHareket;
  return an ? `${movementKindLabel({ tur, konum: 'depo' })} · ${format(an)}` : '';
}

const textColumn = (
  key: string,
  title: string,
  width: number,
  textOf: (card: StockCardRecord) => string,
): WarehouseColumn => ({
  key,
  title,
  width,
  isText: true,
  text: ({ card }) => textOf(card).trim(),
  value: ({ card }) => textOf(card),
});

/** Stands at the edge and is always there. */
export const nameColumn = textColumn('ad', 'Ürün', 260, (card) => card.ad);

export const warehouseColumnCatalogue: readonly WarehouseColumn[] = [
  textColumn('kod', 'Kod', 110, (card) => card.kod),
  textColumn('kategori', 'Kategori', 130, (card) => card.kategori),
  {
    key: 'depo',
    title: 'Depo',
    width: 110,
    text: (row) => ofGoods(row, row.card.miktar),
    value: ({ card }) => countedOf(card, card.miktar),
  },
  {
    key: 'arac',
    title: 'Araçlarda',
    width: 110,
    text: (row) => unlessZero(row, row.inVehicles ?? 0),
    value: (row) => row.inVehicles ?? 0,
  },
  {
    key: 'ayrilan',
    title: 'Ayrılan',
    width: 100,
    text: (row) => unlessZero(row, reserved(row)),
    value: reserved,
  },
  {
    key: 'kullanilabilir',
    title: 'Kullanılabilir',
    width: 120,
    text: (row) => ofGoods(row, availableQuantity(row.card)),
    value: ({ card }) => countedOf(card, availableQuantity(card)),
  },
  {
    key: 'maliyet',
    title: 'Birim maliyet',
    width: 120,
    text: ({ card }) => price(stockCostOf(card)),
    value: ({ card }) => stockCostOf(card),
  },
  {
    key: 'satis',
    title: 'Satış',
    width: 110,
    text: ({ card }) => price(card.satisFiyati),
    value: ({ card }) => card.satisFiyati,
  },
  {
    key: 'deger',
    title: 'Depo değeri',
    width: 130,
    text: ({ card }) => formatLira(stockCardValue(card)),
    value: ({ card }) => stockCardValue(card),
  },
  {
    key: 'son',
    title: 'Son hareket',
    width: 190,
    isText: true,
    text: (row) => lastMovement(row, (date) => formatDayNearNow(date, new Date())),
    value: ({ card }) => card.sonHareket.an?.getTime() ?? 0,
    exported: (row) => lastMovement(row, formatDateDdMmYyyy),
  },
  {
    key: 'kritik',
    title: 'Uyarı sınırı',
    width: 110,
    isExtra: true,
    text: (row) => unlessZero(row, row.card.kritik),
    value: ({ card }) => card.kritik,
  },
  { ...textColumn('barkod', 'Barkod', 140, (card) => card.barkod), isExtra: true },
  { ...textColumn('tedarikci', 'Toptancı kodu', 130, (card) => card.tedarikciKodu), isExtra: true },
];

export interface WarehouseSight
  extends Pick<UserRights, 'seesCosts' | 'seesPrices' | 'managesStock' | 'accountsStock'> {
  seesStock: boolean;
  knowsVehicles: boolean;
}

/** The columns that a person may see. */
export function availableWarehouseColumns(sight: WarehouseSight): WarehouseColumn[] {
  const hidden = new Set([
    ...(sight.seesStock ? [] : ['depo', 'arac', 'ayrilan', 'kullanilabilir', 'kritik']),
    ...(sight.seesCosts ? [] : ['maliyet', 'deger']),
    ...(sight.seesPrices ? [] : ['satis']),
    ...(sight.knowsVehicles ? [] : ['arac']),
    ...(sight.managesStock || sight.accountsStock ? [] : ['son']),
  ]);
  return warehouseColumnCatalogue.filter(({ key }) => !hidden.has(key));
}

const neverEmpty = ['depo', 'kullanilabilir'];

/** Usual columns in which no product has anything: they would only take room. */
export const autoHiddenWarehouseColumns = (
  available: readonly WarehouseColumn[],
  rows: readonly WarehouseRow[],
): ReadonlySet<string> =>
  new Set(
    rows.length === 0
      ? []
      : available
          .filter((column) => !column.isExtra && !neverEmpty.includes(column.key))
          .filter((column) => rows.every((row) => column.text(row) === ''))
          .map(({ key }) => key),
  );

/** Those that were chosen on this device; before anybody chose, the usual ones that hold something. */
export const visibleWarehouseColumns = (
  available: readonly WarehouseColumn[],
  choice: ReadonlySet<string> | null,
  autoHidden: ReadonlySet<string>,
): WarehouseColumn[] =>
  available.filter(({ key, isExtra }) => (choice ? choice.has(key) : !isExtra && !autoHidden.has(key)));
