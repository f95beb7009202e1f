import { formatQuantityWithUnit } from '#/kit/text/numbers';
import { leastQuantity } from '#/model/materialLine';
import type { StockCardRecord } from '#/model/stockCard';

type Level = Pick<StockCardRecord, 'kartTuru' | 'onay' | 'kritik' | 'miktar' | 'rezerve'>;

export const isStockCardPending = ({ onay }: Pick<StockCardRecord, 'onay'>) => onay === 'bekliyor';

/** Lies on no shelf and in no vehicle, whatever its quantity says. */
export const isServiceCard = (card: Pick<StockCardRecord, 'kartTuru'> | undefined) =>
  card?.kartTuru === 'hizmet';

/** Services are never counted, and cards without prices not yet. */
export const isStockTrackedCard = (card: Pick<Level, 'kartTuru' | 'onay'>) =>
  !isServiceCard(card) && !isStockCardPending(card);

export const availableQuantity = ({ miktar, rezerve }: Pick<Level, 'miktar' | 'rezerve'>) =>
  miktar - Math.max(rezerve, 0);

/** 1.1 kg less 0.4 leaves a trace more than 0.7 in a computer, and nothing more on the shelf. */
const isAtMost = (quantity: number, limit: number) => quantity <= limit + leastQuantity;

/** Looks at what is free: promised material is as good as gone. */
export const isLowStock = (card: Level) =>
  isStockTrackedCard(card) && card.kritik > 0 && isAtMost(availableQuantity(card), card.kritik);
export const isNothingLeft = ({ miktar }: Pick<Level, 'miktar'>) => isAtMost(miktar, 0);
export const isOutOfStock = (card: Level) =>
  isStockTrackedCard(card) && card.kritik > 0 && isNothingLeft(card);
export const needsRestock = (card: Level) => isLowStock(card) || isOutOfStock(card);

export const hasPackageUnit = ({ paketAdi, paketMiktari }: StockCardRecord) =>
  paketAdi !== '' && paketMiktari > 0;

/** "Stokta 10 adet · 4 adet ayrıldı · kullanılabilir 6 adet" */
export function stockAvailabilityText(card: StockCardRecord): string {
  if (isServiceCard(card)) return 'Hizmet';
  const said = (quantity: number) => formatQuantityWithUnit(card.birim, quantity);
  if (card.rezerve <= leastQuantity) return `Stokta ${said(card.miktar)}`;
  const free = said(availableQuantity(card));
  return `Stokta ${said(card.miktar)} · ${said(card.rezerve)} ayrıldı · kullanılabilir ${free}`;
}

/** Cards that have just come down to their minimum; whoever stays there isn't told again. */
export const cardsFallenLow = (
  cards: readonly StockCardRecord[],
  quantitiesBefore: ReadonlyMap<string, number>,
) =>
  cards.filter(({ id, kritik, miktar }) => {
    const before = quantitiesBefore.get(id);
    return before !== undefined && kritik > 0 && !isAtMost(before, kritik) && isAtMost(miktar, kritik);
  });
