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
  const isThere = Math.min(opened.miktar, card.miktar) > leastQuantity;
  return isLikeASlip && isThere && stockCostOf(opened) !== price ? 'unclear' : 'kept';
}

/** "+ Giriş" has proposed the expense by the same price. Whoever may write it there hears that it stays as it is. */
export function oldPriceQuestion(opened: StockCardRecord, card: StockCardRecord, writesExpenses: boolean) {
  const { birim, miktar, alisFiyati } = card;
  const goods = `Stoktaki ${formatQuantityWithUnit(birim, miktar)} ${formatLira(stockCostOf(opened))}/${birim}`;
  const text = `${goods} maliyetle duruyor. Yanlış yazıldıysa ${formatLira(alisFiyati)} olur; fiyat yeni değiştiyse eski maliyetiyle kalır.`;
  return writesExpenses
    ? `${text} Girişte kasaya yazılan gider değişmez; o da yanlışsa "Kasa"dan iptal edip doğrusunu yaz.`
    : text;
}

/** Undefined when he goes back to the card. */
export async function clearCostAfterNewPrice(
  opened: StockCardRecord,
  card: StockCardRecord,
  writesExpenses: boolean,
) {
  const cost = costAfterNewPrice(opened, card);
  if (cost !== 'unclear') return cost;
  return ask({
    title: 'Eski alış fiyatı yanlış mıydı?',
    text: oldPriceQuestion(opened, card, writesExpenses),
    answers: { 'Fiyat yeni değişti': 'kept', 'Yanlıştı, düzelt': 'corrected' },
  });
}
