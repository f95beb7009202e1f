import { ask } from '#/kit/dialogs/ask';
import { formatLira } from '#/kit/text/money';
import { formatQuantityWithUnit } from '#/kit/text/numbers';
import { leastQuantity } from '#/model/materialLine';
import { type StockCardRecord, stockCostOf } from '#/model/stockCard';

/**
 * What is here keeps its cost when the product gets dearer or cheaper. It doesn't where the old price was a slip,
 * which only a person knows, or was meant for another unit.
 */
export function costAfterNewPrice(
  opened: StockCardRecord,
  card: StockCardRecord,
): 'kept' | 'corrected' | 'unclear' {
  const [before, price] = [opened.alisFiyati, card.alisFiyati];
  if (price === before) return 'kept';
  if (card.birim !== opened.birim) return 'corrected';
  const isLikeASlip = before > 0 && (price < before / 2 || price > before * 2);
  const isThere = card.miktar > leastQuantity;
  return isLikeASlip && isThere && stockCostOf(opened) !== price ? 'unclear' : 'kept';
}

/** Undefined when he goes back to the card. */
export async function clearCostAfterNewPrice(opened: StockCardRecord, card: StockCardRecord) {
  const cost = costAfterNewPrice(opened, card);
  if (cost !== 'unclear') return cost;
  const { birim, miktar, alisFiyati } = card;
  const goods = `Stoktaki ${formatQuantityWithUnit(birim, miktar)} ${formatLira(stockCostOf(opened))}/${birim}`;
  return ask({
    title: 'Eski alış fiyatı yanlış mıydı?',
    text: `${goods} maliyetle duruyor. Yanlış yazıldıysa ${formatLira(alisFiyati)} olur; fiyat yeni değiştiyse eski maliyetiyle kalır.`,
    answers: { 'Fiyat yeni değişti': 'kept', 'Yanlıştı, düzelt': 'corrected' },
  });
}
