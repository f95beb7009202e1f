import { formatLira } from '#/kit/text/money';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { leastQuantity } from '#/model/materialLine';
import { computeUserRights, mayUseStockAndSales } from '#/model/rights';
import type { StockCardRecord } from '#/model/stockCard';
import { availableQuantity, isLowStock, isOutOfStock, stockAvailabilityText } from '#/model/stockLevel';
import { brandModelLine } from '#/model/stockSearch';
import { type Actor, isSalesRepresentative } from '#/model/user';

/** A product in the list from which a line is filled: its price, and whether there is any left. */
export function stockRowTexts(card: StockCardRecord, { person, business }: Actor) {
  const price = card.satisFiyati > 0 ? formatLira(card.satisFiyati) : '';
  if (isSalesRepresentative(business)) {
    return { detail: joinNonBlankWithDot([brandModelLine(card), price && `son ${price}`]), mark: null };
  }
  const seesQuantities = mayUseStockAndSales(person, business);
  const seesPrice = price && computeUserRights(person, business).seesPrices;
  return {
    detail: joinNonBlankWithDot([
      seesQuantities ? stockAvailabilityText(card) : '',
      seesPrice ? `${price}/${card.birim}` : '',
    ]),
    mark: seesQuantities ? shortageMark(card) : null,
  };
}

function shortageMark(card: StockCardRecord): string | null {
  if (isOutOfStock(card)) return 'Bitti';
  if (card.miktar > 0 && card.rezerve > leastQuantity && availableQuantity(card) <= 0) return 'Hepsi ayrıldı';
  return isLowStock(card) ? 'Azaldı' : null;
}
