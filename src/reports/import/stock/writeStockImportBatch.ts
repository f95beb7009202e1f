import { commitPastStore } from '#/data/line/pastStore';
import type { DataRepository } from '#/data/repository';
import { groupsOf } from '#/kit/groupsOf';
import type { StockCardRecord } from '#/model/stockCard';
import { importedCardWrites, takenBackCardWrite } from '#/reports/import/stock/stockImportWrites';

/** Up to three documents a card, and the cloud takes 500 at once. */
const cardsAtOnce = 160;
const undoneAtOnce = 400;

interface Upload {
  cards: readonly StockCardRecord[];
  uploadId: string;
  repository: DataRepository;
  /** Hears of every group that the server has. */
  onWritten: (cards: readonly StockCardRecord[]) => void;
  commit?: typeof commitPastStore;
}

/** Waits for the server after each group: a list that arrives by halves has to be told. */
export async function writeStockImportBatch(upload: Upload): Promise<void> {
  const { cards, uploadId, repository, onWritten, commit = commitPastStore } = upload;
  for (const group of groupsOf(cards, cardsAtOnce)) {
    await commit(group.flatMap((card) => importedCardWrites(card, uploadId, repository)));
    onWritten(group);
  }
}

export async function undoStockUpload(
  cards: readonly StockCardRecord[],
  repository: DataRepository,
  commit = commitPastStore,
): Promise<void> {
  for (const group of groupsOf(cards, undoneAtOnce)) {
    await commit(group.map(({ id }) => takenBackCardWrite(id, repository)));
  }
}
