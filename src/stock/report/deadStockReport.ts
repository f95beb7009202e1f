/*
 * Finds active products that are in stock but had no outflow among the given movements, and lists
 * them by the money they hold, largest first. The movements aren't filtered by date here: the
 * caller must pass those of the period, since periodDays goes into the note alone.
 */
import { formatLira } from '#/kit/text/money';
import { roundToThousandths } from '#/kit/text/numbers';
import type { StockCardRecord } from '#/model/stockCard';
import { isNothingLeft, stockAvailabilityText } from '#/model/stockLevel';
import type { StockMovementRecord } from '#/model/stockMovement';
import { type StockReportResult, stockValueOf } from '#/stock/report/stockReport';

/**
 * A count or a correction isn't among these, so a product that was merely counted down still ranks
 * as dead.
 */
const outflows = ['sarf', 'satis', 'zimmet'];

/** Goods that nobody has needed, and the money that lies in them. */
export function buildDeadStockReport(
  cards: readonly StockCardRecord[],
  movements: readonly StockMovementRecord[],
  periodDays: number,
): StockReportResult {
  // The sign matters too: a positive movement of these kinds brings goods back and doesn't show
  // that they were needed.
  const moved = new Set(
    movements.filter((one) => one.miktar < 0 && outflows.includes(one.tur)).map((one) => one.stokId),
  );
  const dead = cards
    .filter((card) => card.aktif && !isNothingLeft(card) && !moved.has(card.id))
    .map((card) => ({ card, value: stockValueOf(card, card.miktar) }))
    .sort((a, b) => b.value - a.value);
  return {
    rows: dead.map(({ card, value }) => ({
      title: card.ad,
      subtitle: stockAvailabilityText(card),
      value: formatLira(value),
    })),
    sheet: [
      ['Ürün', 'Kod', 'Miktar', 'Birim', 'Değer'],
      ...dead.map(({ card, value }) => [
        card.ad,
        card.kod,
        roundToThousandths(card.miktar),
        card.birim,
        value,
      ]),
    ],
    note: `Son ${periodDays} günde hiç çıkışı olmayan, elde duran mal ve bağladığı para.`,
  };
}
