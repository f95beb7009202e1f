import { combineLatest, map, type Observable } from 'rxjs';
import {
  between,
  type FieldFilter,
  type Question,
  readListSoon,
  sumOfField,
  watchList,
  watchOne,
} from '#/data/query';
import type { DataRepository } from '#/data/repository';
import { byId, orElse } from '#/data/streams';
import { watchWholeList } from '#/data/watchWholeList';
import { compareByNamePlain } from '#/kit/text/order';
import {
  joinPurchasePrices,
  mergeRecentAndOpenPurchases,
  openPurchaseStates,
  type PurchaseRecord,
  purchase,
  purchasePrices,
} from '#/model/purchase';
import { purchaseInvoice } from '#/model/purchaseInvoice';
import { supplier } from '#/model/supplier';
import { supplierMovement } from '#/model/supplierMovement';

/** Prices lie apart, for who may see them. */
function withPrices(
  repository: DataRepository,
  purchases: Observable<PurchaseRecord[]>,
): Observable<PurchaseRecord[]> {
  if (!repository.maySeeCosts) return purchases.pipe(map((found) => joinPurchasePrices(found, null)));
  const prices = watchList(
    { path: repository.path('satinAlmaFiyatlari'), order: '-guncelleme', limit: 300 },
    purchasePrices.read,
  );
  return combineLatest([purchases, orElse(prices.pipe(map(byId)), byId([]))]).pipe(
    map(([found, known]) => joinPurchasePrices(found, known)),
  );
}

export const watchOpenPurchases = (repository: DataRepository) =>
  withPrices(
    repository,
    watchList(
      { path: repository.path('satinAlmalar'), filters: [['durum', 'in', openPurchaseStates]] },
      purchase.read,
    ),
  );

/** The latest hundred, and every open one however old it is. */
export function watchPurchases(repository: DataRepository): Observable<PurchaseRecord[]> {
  const latest = watchList(
    { path: repository.path('satinAlmalar'), order: '-tarih', limit: 100 },
    purchase.read,
  );
  return combineLatest([withPrices(repository, latest), orElse(watchOpenPurchases(repository), [])]).pipe(
    map(([recent, open]) => mergeRecentAndOpenPurchases(recent, open)),
  );
}

/** By the date on the invoice, newest first. */
const newestInvoices = (repository: DataRepository): Question => ({
  path: repository.path('alisFaturalari'),
  order: '-tarih',
  limit: 300,
});
export const watchPurchaseInvoices = (repository: DataRepository) =>
  watchList(newestInvoices(repository), purchaseInvoice.read);

/** As they stand now: what the phone keeps may be from before the goods came. */
export const loadPurchaseInvoices = (repository: DataRepository) =>
  readListSoon(newestInvoices(repository), purchaseInvoice.read);

export const watchPurchaseInvoice = (repository: DataRepository, id: string) =>
  watchOne(repository.path('alisFaturalari', id), purchaseInvoice.read);

export const watchSuppliers = (repository: DataRepository) =>
  watchList({ path: repository.path('tedarikciler') }, supplier.read).pipe(
    map((found) => found.sort(compareByNamePlain)),
  );

/** Of one wholesaler, or of all; the newest first. */
export const watchSupplierTransactions = (repository: DataRepository, supplierId?: string) =>
  watchWholeList(
    {
      path: repository.path('tedarikciHareketleri'),
      filters: supplierId ? [['tedarikciId', '==', supplierId]] : [],
      order: '-tarih',
      limit: 1000,
    },
    supplierMovement.read,
  );

/** What has come to a wholesaler's account since then. */
export const supplierTransactionsSince = (repository: DataRepository, supplierId: string, since: Date) =>
  readListSoon(
    {
      path: repository.path('tedarikciHareketleri'),
      filters: [['tedarikciId', '==', supplierId], ...between('tarih', since, new Date())],
      order: '-tarih',
    },
    supplierMovement.read,
    2,
  );

/** What the business owes one wholesaler, or all, also when there are too many movements for a list. */
export async function sumOfSupplierBalance(repository: DataRepository, supplierId?: string): Promise<number> {
  const sumOf = (...more: FieldFilter[]) =>
    sumOfField(
      {
        path: repository.path('tedarikciHareketleri'),
        filters: [...(supplierId ? [['tedarikciId', '==', supplierId] as const] : []), ...more],
      },
      'tutar',
    );
  const bought: FieldFilter = ['tur', '==', 'alis'];
  const cancelled: FieldFilter = ['iptal', '==', true];
  const [all, purchases, allCancelled, cancelledPurchases] = await Promise.all([
    sumOf(),
    sumOf(bought),
    sumOf(cancelled),
    sumOf(cancelled, bought),
  ]);
  // Purchases raise the debt, everything else lowers it.
  return 2 * (purchases - cancelledPurchases) - (all - allCancelled);
}
