import { formatDate } from '#/kit/text/dates';
import type { SheetRows } from '#/kit/xlsx/buildXlsxWorkbook';
import { saveWorkbook } from '#/kit/xlsx/saveWorkbook';
import { nameColumn, type WarehouseColumn, type WarehouseRow } from '#/stock/table/warehouseColumns';

/** The table as it stands on the screen, in raw figures: a sheet wants to calculate. */
export const stockListSheet = (
  rows: readonly WarehouseRow[],
  visible: readonly WarehouseColumn[],
): SheetRows => {
  const columns = [nameColumn, ...visible];
  return [
    [...columns.map(({ title }) => title), 'Birim'],
    ...rows.map((row) => [...columns.map(({ value, exported = value }) => exported(row)), row.card.birim]),
  ];
};

export const exportStockListXlsx = (rows: readonly WarehouseRow[], visible: readonly WarehouseColumn[]) =>
  saveWorkbook(
    `ortafel-stok-${formatDate(new Date(), 'y-MM-dd')}.xlsx`,
    new Map([['Stok', stockListSheet(rows, visible)]]),
  );
