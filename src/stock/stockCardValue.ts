import { roundAwayFromZero } from '#/kit/text/numbers';
import { type StockCardRecord, stockCostOf } from '#/model/stockCard';

/** What lies in the depot of it, at what it cost. More taken than was there counts against it. */
export const stockCardValue = (card: StockCardRecord): number =>
  roundAwayFromZero(card.miktar * stockCostOf(card));
