/*
 * Turns one confirmed delivery into the list of writes that book it, without sending them. The
 * stock quantity changes in any case; the cost record follows only when a price is known, and the
 * cash book only when something was paid and the user is no employee. One id ties the movement
 * summary, the receipt price and the cash entry together.
 */
import type { DataRepository } from '#/data/repository';
import { cashMovementToMap } from '#/model/cashMovement';
import { movementSummary, quantityChangeFields, receiptPrice, type StockCardRecord } from '#/model/stockCard';
import type { Write } from '#/model/writes';
import type { GoodsInEntry } from '#/stock/goodsIn/goodsInForm';

interface Entered extends GoodsInEntry {
  card: StockCardRecord;
  /** Names this delivery, and its entry in the cash book. */
  id: string;
  now: Date;
}

/** The server writes the movement, and works out the average cost. */
export function goodsInWrites(entered: Entered, repository: DataRepository): Write[] {
  const { id, card, quantity, price, paid, now } = entered;
  const summary = movementSummary('giris', repository.actorName, { receipt: id });
  const writes: Write[] = [
    { path: repository.path('stok', card.id), update: quantityChangeFields(quantity, summary) },
  ];
  // A price of 0 means unknown and must not replace a known one. With an unchanged price only the
  // receipt's own price is merged; spreading false adds no field.
  if (price > 0) {
    const merge = { ...(price !== card.alisFiyati && { alisFiyati: price }), ...receiptPrice(id, price) };
    writes.push({ path: repository.path('stokMaliyetleri', card.id), merge });
  }
  // The employee check stands here too, so it doesn't rest on the dialog having hidden the switch.
  if (paid > 0 && !repository.isEmployee) {
    const expense = cashMovementToMap({
      gider: true,
      tutar: paid,
      kategori: 'Malzeme alımı',
      aciklama: `${card.ad} stok girişi`,
      tarih: now,
      kaynak: '',
      kaynakId: '',
    });
    writes.push({ path: repository.path('kasa', id), set: expense });
  }
  return writes;
}
