import type { DataRepository } from '#/data/repository';
import { type StockCardRecord, salePriceFields, stockCardToMapForWrite } from '#/model/stockCard';
import type { Write } from '#/model/writes';

/** A card with its cost and its price, which lie apart for who may see them. */
export function newStockCardWrites(card: StockCardRecord, repository: DataRepository): Write[] {
  const { alisFiyati, paketFiyati, satisFiyati } = card;
  const map = stockCardToMapForWrite(card, repository.business.stokFiyatTasindi);
  const writes: Write[] = [{ path: repository.path('stok', card.id), set: map }];
  if (alisFiyati >= 1 || paketFiyati >= 1) {
    writes.push({ path: repository.path('stokMaliyetleri', card.id), merge: { alisFiyati, paketFiyati } });
  }
  if (satisFiyati > 0) {
    writes.push({ path: repository.path('stokFiyatlari', card.id), merge: salePriceFields(satisFiyati) });
  }
  return writes;
}
