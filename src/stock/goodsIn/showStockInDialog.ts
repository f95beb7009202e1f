/*
 * Leads one delivery from question to booking: the dialog returns an entry, goodsInWrites turns it
 * into writes, trackPendingWrite takes them over and a message sums up. A cancelled dialog ends it
 * before anything is written.
 */
import { trackPendingWrite } from '#/data/pendingWrites';
import { newId } from '#/data/query';
import type { DataRepository } from '#/data/repository';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { openDialog } from '#/kit/pages/pageStack';
import { formatLira } from '#/kit/text/money';
import { formatQuantityWithUnit } from '#/kit/text/numbers';
import type { StockCardRecord } from '#/model/stockCard';
import { GoodsInDialog } from '#/stock/goodsIn/GoodsInDialog';
import { goodsInWrites } from '#/stock/goodsIn/goodsInWrites';

/** "Stok girişi": asks what came in and books it into the depot. */
export async function showStockInDialog(card: StockCardRecord, repository: DataRepository): Promise<void> {
  const { seesCosts, accountsStock } = repository.rights;
  // The price is asked only with both rights; without them the entry comes back with price 0 and
  // the cost record stays untouched.
  const entry = await openDialog(GoodsInDialog, {
    goods: { card, asksPrice: seesCosts && accountsStock, isTeam: repository.isBusinessAccount },
    offersExpense: !repository.isEmployee,
  });
  if (!entry) return;
  const writes = goodsInWrites({ ...entry, card, id: newId(), now: new Date() }, repository);
  // Not awaited, so the message below doesn't wait for the outcome.
  trackPendingWrite(writes, 'Stok girişi');
  const { quantity, price } = entry;
  // Compared with the card as it was when the dialog opened: 9 before and 10 now names the new
  // price, 9 again doesn't.
  const isNewPrice = price > 0 && price !== card.alisFiyati;
  const newPrice = isNewPrice ? `; alış fiyatı ${formatLira(price)}/${card.birim} oldu` : '';
  showSnackMessage(`${card.ad}: ${formatQuantityWithUnit(card.birim, quantity)} eklendi${newPrice}.`);
}
