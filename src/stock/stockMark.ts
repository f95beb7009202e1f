import type { StatusTone } from '#/kit/statusTone';
import { leastQuantity } from '#/model/materialLine';
import type { StockCardRecord } from '#/model/stockCard';
import {
  availableQuantity,
  isLowStock,
  isNothingLeft,
  isOutOfStock,
  isStockTrackedCard,
} from '#/model/stockLevel';

type Card = Pick<StockCardRecord, 'kartTuru' | 'onay' | 'kritik' | 'miktar' | 'rezerve'>;

/** Something is there, but all of it is promised to jobs. */
const isAllReserved = (card: Card) =>
  !isNothingLeft(card) && card.rezerve > leastQuantity && availableQuantity(card) <= 0;

/** Nobody set a minimum, so nobody is warned. */
const isEmptyWithoutLimit = (card: Card) =>
  isStockTrackedCard(card) && isNothingLeft(card) && !isOutOfStock(card);

/** What is to be noticed about a card's quantity. */
export function stockLevelMark(card: Card): { text: string; tone: StatusTone } | null {
  if (isOutOfStock(card)) return { text: 'Bitti', tone: 'uyari' };
  if (isAllReserved(card)) return { text: 'Hepsi ayrıldı', tone: 'uyari' };
  if (isLowStock(card)) return { text: 'Azaldı', tone: 'uyari' };
  return isEmptyWithoutLimit(card) ? { text: 'Stokta yok', tone: 'sonuk' } : null;
}
