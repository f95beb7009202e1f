/*
 * Joins a picked table and its column roles with the outcome of its rows. The rows are worked out
 * once per call, so a changed role or stock needs a new call, which also gives the new cards new
 * ids.
 */
import { newId } from '#/data/query';
import type { StockCardRecord } from '#/model/stockCard';
import type { PickedTable } from '#/reports/import/pickImportTable';
import { checkStockImportRows, type StockImportRow } from '#/reports/import/stock/checkStockImportRows';
import type { StockColumns } from '#/reports/import/stock/stockColumns';

/** A chosen list with what its rows come to. */
export interface StockFile extends StockColumns, PickedTable {
  rows: readonly StockImportRow[];
}

export const checkedStockFile = (
  file: Omit<StockFile, 'rows'>,
  existing: readonly StockCardRecord[],
): StockFile => ({ ...file, rows: checkStockImportRows({ ...file, existing, newId }) });

export const newCardsOf = ({ rows }: StockFile): StockCardRecord[] =>
  rows.flatMap((row) => (row.state === 'yeni' ? [row.card] : []));
