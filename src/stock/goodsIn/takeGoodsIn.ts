/*
 * Asks through GoodsInDialog what came in for one card and passes the answer to goodsInWrites,
 * whose writes go to trackPendingWrite. The user's rights decide beforehand which questions the
 * dialog puts.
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
export async function takeGoodsIn(card: StockCardRecord, repository: DataRepository): Promise<void> {
  const { seesCosts, accountsStock } = repository.rights;
  // Seeing costs alone isn't enough to be asked for the price; accounting for stock is needed as
  // well. The switch for the cash book is kept from employees.
  const entry = await openDialog(GoodsInDialog, {
    goods: { card, asksPrice: seesCosts && accountsStock, isTeam: repository.isBusinessAccount },
    offersExpense: !repository.isEmployee,
  });
  // Cancelling gives no entry, and then neither a write nor a message follows.
  if (!entry) return;
  const writes = goodsInWrites({ ...entry, card, cashId: newId(), now: new Date() }, repository);
  trackPendingWrite(writes, 'Stok girişi');
  const { quantity, newPrice } = entry;
  const price = newPrice > 0 ? `; alış fiyatı ${formatLira(newPrice)}/${card.birim} oldu` : '';
  showSnackMessage(`${card.ad}: ${formatQuantityWithUnit(card.birim, quantity)} eklendi${price}.`);
}
