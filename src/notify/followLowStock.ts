import type { SessionState } from '#/account/SessionState';
import { formatQuantityWithUnit } from '#/kit/text/numbers';
import { cardsFallenLow } from '#/model/stockLevel';
import { showLocalNotification } from '#/platform/notifications';

type Session = Pick<SessionState, 'activeStockCards' | 'business' | 'currentUser'>;

/** Says when a product comes down to its minimum, until the returned function is called. */
export function followLowStock({ activeStockCards, business, currentUser }: Session): () => void {
  // Who keeps a team's depot hears it from the server, also while the application is closed.
  if (business.value.isletme && currentUser.value.departmanlar.includes('depo')) return () => {};
  let quantities: ReadonlyMap<string, number> | undefined;
  const following = activeStockCards.subscribe((cards) => {
    if (!cards) return;
    for (const { ad, birim, miktar } of quantities ? cardsFallenLow(cards, quantities) : []) {
      const left = `Stokta ${formatQuantityWithUnit(birim, miktar)} kaldı.`;
      void showLocalNotification(`Stok azaldı: ${ad}`, left);
    }
    quantities = new Map(cards.map(({ id, miktar }) => [id, miktar]));
  });
  return () => following.unsubscribe();
}
