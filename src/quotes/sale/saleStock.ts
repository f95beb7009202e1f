import { formatLira } from '#/kit/text/money';
import { formatQuantityWithUnit } from '#/kit/text/numbers';
import type { LineItem } from '#/model/lineItem';
import { leastQuantity } from '#/model/materialLine';
import { type StockCardRecord, stockCostOf } from '#/model/stockCard';
import { availableQuantity, isServiceCard, isStockCardPending } from '#/model/stockLevel';

/** Quantities are sums of broken numbers: 0,1 + 0,2 litres of 0,3 may be sold. */
const inaccuracy = 1e-9;

export interface Wanted {
  card: StockCardRecord | undefined;
  /** Of all lines with this card together. */
  quantity: number;
}

/** What the sale takes of a card when one line, or a new one, has this quantity. */
export function wantedQuantity(
  lines: readonly LineItem[],
  stockId: string | null,
  quantity: number,
  place?: number,
): number {
  const others = lines.filter((line, index) => line.stokId === stockId && index !== place);
  return others.reduce((total, line) => total + line.miktar, quantity);
}

/** Only goods that have come in are sold. */
export function saleStockShortage({ card, quantity }: Wanted, seesQuantities: boolean): string | null {
  if (!card || isServiceCard(card) || quantity <= card.miktar + inaccuracy) return null;
  return seesQuantities
    ? `${card.ad}: stokta ${formatQuantityWithUnit(card.birim, card.miktar)} var.`
    : `${card.ad}: stokta yetmiyor.`;
}

/** The goods are there, but some were laid aside for planned jobs. */
export function reservedStockWarning({ card, quantity }: Wanted, seesQuantities: boolean): string | null {
  if (!card || isServiceCard(card)) return null;
  if (card.rezerve <= leastQuantity || quantity > card.miktar + inaccuracy) return null;
  const free = availableQuantity(card);
  if (quantity <= free + inaccuracy) return null;
  const said = (amount: number) => formatQuantityWithUnit(card.birim, amount);
  return seesQuantities
    ? `${card.ad}: ${said(card.rezerve)} işlere ayrıldı; kullanılabilir ${said(Math.max(free, 0))}.`
    : `${card.ad}: bir kısmı planlanan işlere ayrıldı.`;
}

export const hasNoSalePrice = (card: StockCardRecord) => isStockCardPending(card) || card.satisFiyati < 1;

export const newSaleLine = (card: StockCardRecord): LineItem => ({
  stokId: card.id,
  ad: card.ad,
  miktar: 1,
  birim: card.birim,
  birimFiyat: card.satisFiyati,
  birimMaliyet: stockCostOf(card),
});

export const saleLineText = ({ birim, miktar, birimFiyat }: LineItem) =>
  `${formatQuantityWithUnit(birim, miktar)} × ${formatLira(birimFiyat)}`;

export const saleLinesDiffer = (recorded: readonly LineItem[], edited: readonly LineItem[]) =>
  recorded.length !== edited.length ||
  recorded.some((line, index) =>
    (['stokId', 'ad', 'miktar', 'birimFiyat'] as const).some((key) => line[key] !== edited[index]![key]),
  );
