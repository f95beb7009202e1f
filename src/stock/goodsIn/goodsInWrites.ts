import type { DataRepository } from '#/data/repository';
import { cashMovementToMap } from '#/model/cashMovement';
import { movementSummary, quantityChangeFields, type StockCardRecord } from '#/model/stockCard';
import type { Write } from '#/model/writes';
import type { GoodsInEntry } from '#/stock/goodsIn/goodsInForm';

interface Entered extends GoodsInEntry {
  card: StockCardRecord;
  /** Of the cash entry, should there be one. */
  cashId: string;
  now: Date;
}

/** The server writes the movement, and works out the average cost. */
export function goodsInWrites(entered: Entered, repository: DataRepository): Write[] {
  const { card, quantity, newPrice, paid, cashId, now } = entered;
  const summary = movementSummary('giris', repository.actorName);
  const writes: Write[] = [
    { path: repository.path('stok', card.id), update: quantityChangeFields(quantity, summary) },
  ];
  if (newPrice > 0) {
    writes.push({ path: repository.path('stokMaliyetleri', card.id), merge: { alisFiyati: newPrice } });
  }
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
    writes.push({ path: repository.path('kasa', cashId), set: expense });
  }
  return writes;
}
