import { formatQuantityAndUnit, roundToThousandths } from '#/kit/text/numbers';
import { comparePlain } from '#/kit/text/order';
import { openPurchaseStates, type PurchaseRecord } from '#/model/purchase';
import type { StockCardRecord } from '#/model/stockCard';
import { availableQuantity } from '#/model/stockLevel';

/** A product that has come down to its minimum, and how much fills the shelf again. */
export interface ShortageLine {
  card: StockCardRecord;
  quantity: number;
}

export const isOpenPurchaseState = ({ durum }: Pick<PurchaseRecord, 'durum'>) =>
  (openPurchaseStates as readonly string[]).includes(durum);

/** What is asked for already isn't asked for twice. Cards that await their prices are counted too. */
export function computeShortageLines(
  cards: readonly StockCardRecord[],
  purchases: readonly PurchaseRecord[],
): ShortageLine[] {
  const incoming = new Map<string, number>();
  for (const { stokId, miktar, gelen } of purchases
    .filter(isOpenPurchaseState)
    .flatMap((one) => one.kalemler))
    incoming.set(stokId, (incoming.get(stokId) ?? 0) + Math.max(miktar - gelen, 0));

  return cards
    .flatMap((card): ShortageLine[] => {
      const { kritik, hedefMiktar } = card;
      const available = availableQuantity(card);
      if (!card.aktif || card.kartTuru === 'hizmet' || kritik <= 0 || available > kritik) return [];
      const target = hedefMiktar > kritik ? hedefMiktar : 2 * kritik;
      const quantity = roundToThousandths(target - available - (incoming.get(card.id) ?? 0));
      return quantity > 0 ? [{ card, quantity }] : [];
    })
    .sort(
      (a, b) => comparePlain(a.card.tedarikciId, b.card.tedarikciId) || comparePlain(a.card.ad, b.card.ad),
    );
}

/** Of what was proposed, what is short no longer: a colleague has asked for it since, or it came. */
export const coveredMeanwhile = (
  proposed: readonly ShortageLine[],
  cards: readonly StockCardRecord[],
  purchases: readonly PurchaseRecord[],
): StockCardRecord[] => {
  const isShort = new Set(computeShortageLines(cards, purchases).map(({ card }) => card.id));
  return proposed.map(({ card }) => card).filter(({ id }) => !isShort.has(id));
};

/** "Bakır boru: 2 m kaldı, 8 m al" */
export function shortageLineText({ card, quantity }: ShortageLine): string {
  const left = formatQuantityAndUnit(Math.max(availableQuantity(card), 0), card.birim);
  return `${card.ad}: ${left} kaldı, ${formatQuantityAndUnit(quantity, card.birim)} al`;
}
