import { roundAwayFromZero } from '#/kit/text/numbers';
import { type StockCardRecord, stockCostOf } from '#/model/stockCard';
import { isServiceCard } from '#/model/stockLevel';

/** What lies in the depot of it, at what it cost. More taken than was there counts against it, but for services. */
export const stockCardValue = (card: StockCardRecord): number =>
  isServiceCard(card) ? 0 : roundAwayFromZero(card.miktar * stockCostOf(card));
