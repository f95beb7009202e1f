import { compareTurkish } from '#/kit/text/turkish';
import { leastQuantity } from '#/model/materialLine';
import type { StockCardRecord } from '#/model/stockCard';
import { needsRestock } from '#/model/stockLevel';
import { stockCardsMatching } from '#/model/stockSearch';
import { nameColumn, type WarehouseRow, warehouseColumnCatalogue } from '#/stock/table/warehouseColumns';

export interface WarehouseView {
  /** The key of a column. */
  sortBy: string;
  ascending: boolean;
  /** "" shows all. */
  category: string;
  place: 'hepsi' | 'depo' | 'arac';
  onlyLow: boolean;
}

export const toWarehouseRows = (
  cards: readonly StockCardRecord[],
  vehicles: ReadonlyMap<string, number> | undefined,
): WarehouseRow[] =>
  cards.map((card) => ({ id: card.id, card, inVehicles: vehicles ? (vehicles.get(card.id) ?? 0) : null }));

/** What the table shows, in its order. */
export function buildWarehouseRows(
  cards: readonly StockCardRecord[],
  vehicles: ReadonlyMap<string, number> | undefined,
  query: string,
  { sortBy, ascending, category, place, onlyLow }: WarehouseView,
): WarehouseRow[] {
  const found = stockCardsMatching(cards, query)
    .filter((card) => category === '' || card.kategori.trim() === category)
    .filter((card) => !onlyLow || needsRestock(card));
  return toWarehouseRows(found, vehicles)
    .filter((row) => place !== 'depo' || row.card.miktar > leastQuantity)
    .filter((row) => place !== 'arac' || (row.inVehicles ?? 0) > leastQuantity)
    .sort((a, b) => compareWarehouseRows(a, b, sortBy, ascending));
}

/** Equal rows stand by name, whichever way the column is sorted. */
function compareWarehouseRows(a: WarehouseRow, b: WarehouseRow, key: string, ascending: boolean): number {
  const { value } = warehouseColumnCatalogue.find((column) => column.key === key) ?? nameColumn;
  const [first, second] = [value(a), value(b)];
  const difference =
    typeof first === 'number' && typeof second === 'number'
      ? first - second
      : compareTurkish(String(first), String(second));
  return (ascending ? difference : -difference) || compareTurkish(a.card.ad, b.card.ad);
}
