import type { DataRepository } from '#/data/repository';
import { formatDecimalTr } from '#/kit/text/numbers';
import {
  movementSummary,
  quantityChangeFields,
  receiptPrice,
  type StockCardRecord,
  salePriceFields,
  stockCardArchiveFields,
  stockCardChanges,
  stockCardToMapForWrite,
} from '#/model/stockCard';
import type { Write } from '#/model/writes';
import type { PriceEditingRole } from '#/stock/card/priceEditingRole';

/** A card with its cost and its price, which lie apart for who may see them. */
export function newStockCardWrites(card: StockCardRecord, repository: DataRepository): Write[] {
  const { alisFiyati, paketFiyati, satisFiyati } = card;
  const map = stockCardToMapForWrite(card, repository.business.stokFiyatTasindi);
  if (card.miktar !== 0) {
    map.sonHareket = movementSummary('acilis', repository.actorName, { receipt: card.id });
  }
  const writes: Write[] = [{ path: repository.path('stok', card.id), set: map }];
  if (alisFiyati >= 1 || paketFiyati >= 1) {
    const { path, merge } = costWrite(card, repository);
    writes.push({ path, merge: { ...merge, ...(card.miktar > 0 && receiptPrice(card.id, alisFiyati)) } });
  }
  if (satisFiyati > 0) writes.push(salePriceWrite(card, repository));
  return writes;
}

interface Change extends PriceEditingRole {
  card: StockCardRecord;
  /** As it was when the editor opened. */
  opened: StockCardRecord;
  /** The new purchase price is what the goods that are here had cost, too. */
  correctsCost?: boolean;
}

/** The quantity is written as what it changed by: somebody may have taken material while the editor was open. */
export function changedStockCardWrites(change: Change, repository: DataRepository): Write[] {
  const { card, opened, pricesHidden, accountingOnly } = change;
  const pricesMoved = repository.business.stokFiyatTasindi;
  const update = stockCardChanges(opened, card, { withPrices: !pricesHidden, pricesMoved });
  const difference = card.miktar - opened.miktar;
  if (accountingOnly) {
    Object.assign(update, { onay: '', onaylayan: repository.actorName });
  } else if (difference !== 0) {
    const description = `Sayım: ${formatDecimalTr(opened.miktar)} → ${formatDecimalTr(card.miktar)}`;
    const summary = movementSummary('sayim', repository.actorName, { description });
    Object.assign(update, quantityChangeFields(difference, summary));
  }
  const writes: Write[] = [];
  if (Object.keys(update).length > 0) writes.push({ path: repository.path('stok', card.id), update });
  if (pricesHidden) return writes;
  if (card.alisFiyati !== opened.alisFiyati || card.paketFiyati !== opened.paketFiyati) {
    const { path, merge } = costWrite(card, repository);
    const right = { dogruMaliyet: { fiyat: card.alisFiyati, yapan: repository.actorName } };
    writes.push({ path, merge: { ...merge, ...(change.correctsCost && right) } });
  }
  if (card.satisFiyati !== opened.satisFiyati) writes.push(salePriceWrite(card, repository));
  return writes;
}

const costWrite = ({ id, alisFiyati, paketFiyati }: StockCardRecord, repository: DataRepository) => ({
  path: repository.path('stokMaliyetleri', id),
  merge: { alisFiyati, paketFiyati },
});

const salePriceWrite = ({ id, satisFiyati }: StockCardRecord, repository: DataRepository): Write => ({
  path: repository.path('stokFiyatlari', id),
  merge: salePriceFields(satisFiyati),
});

export const archiveWrite = (cardId: string, archive: boolean, repository: DataRepository): Write => ({
  path: repository.path('stok', cardId),
  update: stockCardArchiveFields(archive, repository.actorName),
});
