import { openDialog } from '#/kit/pages/pageStack';
import type { StockCardRecord } from '#/model/stockCard';
import { StockItemPickerSheet } from '#/stock/StockItemPickerSheet';

/** Asks for a product of the stock. Undefined when none was chosen. */
export const pickStockItem = (initialQuery = ''): Promise<StockCardRecord | undefined> =>
  openDialog(StockItemPickerSheet, { initialQuery });
