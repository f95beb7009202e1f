import type { SessionState } from '#/account/SessionState';
import { formatQuantityWithUnit } from '#/kit/text/numbers';
import type { StockCardRecord } from '#/model/stockCard';
import { cardsFallenLow } from '#/model/stockLevel';
import { showLocalNotification } from '#/platform/notifications';

type Session = Pick<SessionState, 'activeStockCards' | 'business' | 'currentUser'>;

/** Says when a product comes down to its minimum, until the returned function is called. */
export function notifyLowStockOnChange({ activeStockCards, business, currentUser }: Session): () => void {
  // Who keeps a team's depot hears it from the server, also while the application is closed.
  if (business.value.isletme && currentUser.value.departmanlar.includes('depo')) return () => {};
  let quantities: ReadonlyMap<string, number> | undefined;
  const following = activeStockCards.subscribe((cards) => {
    if (!cards) return;
    const fallen = quantities ? cardsFallenLow(cards, quantities) : [];
    for (const { title, body } of lowStockNotices(fallen)) void showLocalNotification(title, body);
    quantities = new Map(cards.map(({ id, miktar }) => [id, miktar]));
  });
  return () => following.unsubscribe();
}

/** A phone that was off over a weekend learns of many at once: they share one notice. */
function lowStockNotices(cards: readonly StockCardRecord[]) {
  const left = ({ birim, miktar }: StockCardRecord) => formatQuantityWithUnit(birim, miktar);
  if (cards.length <= 3) {
    return cards.map((card) => ({ title: `Stok azaldı: ${card.ad}`, body: `Stokta ${left(card)} kaldı.` }));
  }
  const first = cards.slice(0, 3).map((card) => `${card.ad} ${left(card)}`);
  return [{ title: `Stok azaldı: ${cards.length} ürün`, body: first.join(' · ') }];
}
