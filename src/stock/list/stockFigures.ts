import { sumOf } from '#/kit/text/numbers';
import type { StockCardRecord } from '#/model/stockCard';
import { isStockCardPending, needsRestock } from '#/model/stockLevel';
import { stockCardValue } from '#/stock/stockCardValue';

export interface StockFigures {
  count: number;
  low: number;
  /** At cost, in whole lira. */
  value: number;
  /** Whoever works alone writes prices when he likes. */
  pending: StockCardRecord[];
}

export const stockFigures = (cards: readonly StockCardRecord[], isTeam: boolean): StockFigures => ({
  count: cards.length,
  low: cards.filter(needsRestock).length,
  value: sumOf(cards, stockCardValue),
  pending: isTeam ? cards.filter(isStockCardPending) : [],
});
