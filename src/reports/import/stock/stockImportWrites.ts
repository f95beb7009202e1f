import type { DataRepository } from '#/data/repository';
import {
  firstUpload,
  movementSummary,
  type StockCardRecord,
  stockCardArchiveFields,
  uploadTakenBack,
} from '#/model/stockCard';
import type { Write } from '#/model/writes';
import { newStockCardWrites } from '#/stock/stockCardWrites';

/** A card as it arrives from a list; `uploadId` ties together what came at once. */
export function importedCardWrites(
  card: StockCardRecord,
  uploadId: string,
  repository: DataRepository,
): Write[] {
  const sonHareket = movementSummary('acilis', repository.actorName, {
    description: firstUpload,
    receipt: card.id,
  });
  return newStockCardWrites(card, repository).map((write) =>
    'set' in write ? { ...write, set: { ...write.set, sonHareket, aktarimId: uploadId } } : write,
  );
}

/** The card stays, with a movement that says where its quantity went. */
export function takenBackCardWrite(cardId: string, repository: DataRepository): Write {
  const by = repository.actorName;
  return {
    path: repository.path('stok', cardId),
    update: {
      miktar: 0,
      ...stockCardArchiveFields(true, by),
      sonHareket: movementSummary('duzeltme', by, { description: uploadTakenBack }),
    },
  };
}
