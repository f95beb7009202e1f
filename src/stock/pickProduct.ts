import { openDialog } from '#/kit/pages/pageStack';
import type { StockCardRecord } from '#/model/stockCard';
import { StockCardListPicker } from '#/stock/StockCardListPicker';

/** Asks for one of the given cards, shown in their order. Undefined when none was chosen. */
export const pickProduct = (cards: readonly StockCardRecord[]): Promise<StockCardRecord | undefined> =>
  openDialog(StockCardListPicker, { cards });
