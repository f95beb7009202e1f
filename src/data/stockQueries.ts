/*
 * Reads the stock of one business, and joins to its movements and counts the costs that lie in
 * collections of their own. `repository` gives the paths and says whether this person may see
 * costs. If not, the records pass through a function that takes the costs away and no cost
 * document is requested; otherwise two queries run side by side and are joined by id. What begins
 * with `watch` is a stream that goes on giving lists, what begins with `load` answers once.
 */
import { combineLatest, map, type Observable } from 'rxjs';
import { within } from '#/data/cloudFailure';
import { between, type Question, readList, readOne, watchList, watchOne } from '#/data/query';
import type { DataRepository } from '#/data/repository';
import { byId, orElse } from '#/data/streams';
import { watchKnownList } from '#/data/watchKnownList';
import { record, whole } from '#/model/record';
import { stockCard, stockCardCostsFromMap } from '#/model/stockCard';
import {
  mergeCountCosts,
  type StockCount,
  stockCount,
  stockCountCost,
  withoutCountCosts,
} from '#/model/stockCount';
import {
  type StockMovementRecord,
  stockMovement,
  stockMovementCost,
  withMovementCosts,
} from '#/model/stockMovement';
import { compareReservations, stockReservation } from '#/model/stockReservation';
import type { Fields } from '#/model/writes';

/** As stored: costs and prices lie apart. The session's lists hold the whole cards. */
export const watchStockCards = (repository: DataRepository) =>
  watchKnownList({ path: repository.path('stok') }, stockCard.read, repository.person.id);

export const watchStockCosts = (repository: DataRepository) =>
  watchList({ path: repository.path('stokMaliyetleri') }, (id, fields) => ({
    id,
    costs: stockCardCostsFromMap(fields),
  }));

/**
 * Cuts off fractions, so 12.9 becomes 12. A price that is missing or no number stays undefined
 * here, and so can be told from a price of 0.
 */
export const watchStockPrices = (repository: DataRepository) =>
  watchList({ path: repository.path('stokFiyatlari') }, (id, { satisFiyati }: Fields) => ({
    id,
    price: typeof satisFiyati === 'number' ? Math.trunc(satisFiyati) : undefined,
  }));

const listPrice = record({ satisFiyati: whole });
/** For one product, while the list of all prices may still be on its way; 0 when it has none. */
export async function loadSalePrice(repository: DataRepository, cardId: string): Promise<number> {
  // No document and no price in it both end as 0. A failed read isn't caught here: it reaches the
  // caller and doesn't pass for a product without a price.
  const found = await within(15, readOne(repository.path('stokFiyatlari', cardId), listPrice.read));
  return found?.satisFiyati ?? 0;
}

/** Whoever may not see costs gets the movements without them, and their documents aren't asked for. */
function watchMovements(repository: DataRepository, question: Omit<Question, 'path'>) {
  // The same `question` goes to the movements and to their costs. So a cost document has to carry
  // the fields that are filtered and sorted by, such as `stokId` and `tarih`: Firestore leaves out
  // a document that lacks one of them.
  const movements = watchList({ path: repository.path('stokHareketleri'), ...question }, stockMovement.read);
  if (!repository.maySeeCosts) return movements.pipe(map((found) => withMovementCosts(found, null)));
  const costs = watchList(
    { path: repository.path('stokHareketMaliyetleri'), ...question },
    stockMovementCost.read,
  );
  // Nothing comes before both sides have given something; after that, news from either side joins
  // the two again. Should the costs fail, an empty map takes their place and the movements still
  // come.
  return combineLatest([movements, orElse(costs.pipe(map(byId)), byId([]))]).pipe(
    map(([found, known]) => withMovementCosts(found, known)),
  );
}

/** From the server alone: of years of movements the phone has whatever it happened to show. */
async function loadMovements(
  repository: DataRepository,
  question: Omit<Question, 'path'>,
): Promise<StockMovementRecord[]> {
  // Unlike in `watchMovements`, costs that fail aren't replaced here: `Promise.all` rejects, and
  // the caller gets no movements either.
  const [movements, costs] = await Promise.all([
    readList({ path: repository.path('stokHareketleri'), ...question }, stockMovement.read, 'pastStore'),
    repository.maySeeCosts
      ? readList(
          { path: repository.path('stokHareketMaliyetleri'), ...question },
          stockMovementCost.read,
          'pastStore',
        )
      : null,
  ]);
  // `null` says that this person may not see costs. An empty list of costs is truthy and becomes
  // an empty map, so the two cases stay apart.
  return withMovementCosts(movements, costs && byId(costs));
}

/**
 * Sorted before it is cut, so the limit drops the oldest: of 250 movements, a limit of 200 leaves
 * out the first 50.
 */
const ofCard = (cardId: string, limit: number): Omit<Question, 'path'> => ({
  filters: [['stokId', '==', cardId]],
  order: '-tarih',
  limit,
});
/** Newest first. */
export const watchStockMovementsOfItem = (repository: DataRepository, cardId: string) =>
  watchMovements(repository, ofCard(cardId, 200));
/**
 * Reaches further back than the watched list, up to 1000 movements instead of 200.
 */
export const loadStockCardMovements = (repository: DataRepository, cardId: string) =>
  loadMovements(repository, ofCard(cardId, 1000));

/** A longer period loses its beginning. */
export const loadStockMovementsWithCosts = (repository: DataRepository, start: Date, end: Date) =>
  loadMovements(repository, { filters: between('tarih', start, end), order: '-tarih', limit: 5000 });

/** What people have put into the depot themselves. The newest first: a list that was uploaded may bring thousands. */
export const loadGoodsEnteredByHand = (repository: DataRepository, since: Date) =>
  readList(
    {
      path: repository.path('stokHareketleri'),
      filters: [
        ['tur', 'in', ['giris', 'acilis']],
        ['tarih', '>=', since],
      ],
      order: '-tarih',
      limit: 1000,
    },
    stockMovement.read,
    'pastStore',
  );

/**
 * The path that lists of counts share. Costs are matched by the id of the count, so a cost
 * document has to bear the same id as its count.
 */
function watchStockCountsWithCosts(
  repository: DataRepository,
  question: Omit<Question, 'path'>,
): Observable<StockCount[]> {
  const counts = watchList({ path: repository.path('sayimlar'), ...question }, stockCount.read);
  if (!repository.maySeeCosts) return counts.pipe(map((found) => found.map(withoutCountCosts)));
  // These costs don't follow `question`: they are the first 100 by `guncelleme`, while the callers
  // below take at most 60 or 50 counts. A count whose costs aren't among them is merged with
  // undefined.
  const costs = watchList(
    { path: repository.path('sayimMaliyetleri'), order: '-guncelleme', limit: 100 },
    stockCountCost.read,
  );
  return combineLatest([counts, orElse(costs.pipe(map(byId)), byId([]))]).pipe(
    map(([found, known]) => found.map((one) => mergeCountCosts(one, known.get(one.id)))),
  );
}

export const watchRecentStockCounts = (repository: DataRepository) =>
  watchStockCountsWithCosts(repository, { order: '-baslangic', limit: 60 });

/** Also those of which something has to be counted again first. */
export const watchCountsAwaitingApproval = (repository: DataRepository) =>
  watchStockCountsWithCosts(repository, { filters: [['durum', 'in', ['onayda', 'yeniden']]], limit: 50 });

/**
 * One count with its costs, by the same rules as the lists. A count that is null passes through
 * both branches as null, and costs that are null or fail are merged as undefined.
 */
export function watchStockCount(repository: DataRepository, id: string): Observable<StockCount | null> {
  const count = watchOne(repository.path('sayimlar', id), stockCount.read);
  if (!repository.maySeeCosts) return count.pipe(map((found) => found && withoutCountCosts(found)));
  const cost = watchOne(repository.path('sayimMaliyetleri', id), stockCountCost.read);
  return combineLatest([count, orElse(cost, null)]).pipe(
    map(([found, known]) => found && mergeCountCosts(found, known ?? undefined)),
  );
}

/** The lists that hold one card; `reservedQuantity` tells how much of it. */
export const watchReservationsOfItem = (repository: DataRepository, cardId: string) =>
  watchList(
    {
      path: repository.path('rezervasyonlar'),
      filters: [['stokIdler', 'array-contains', cardId]],
      limit: 100,
    },
    stockReservation.read,
  ).pipe(map((found) => found.sort(compareReservations)));
