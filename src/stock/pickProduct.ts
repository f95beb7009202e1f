import { openDialog } from '#/kit/pages/pageStack';
import type { StockCardRecord } from '#/model/stockCard';
import { ProductPickerSheet } from '#/stock/ProductPickerSheet';

/** Asks for one of the given cards, shown in their order. Undefined when none was chosen. */
export const pickProduct = (cards: readonly StockCardRecord[]): Promise<StockCardRecord | undefined> =>
  openDialog(ProductPickerSheet, { cards });
