import { combineLatest, filter, map, type Observable } from 'rxjs';
import { serverMeanwhile } from '#/data/line/serverFirst';
import {
  between,
  type Question,
  type Read,
  readList,
  readListSoon,
  readNow,
  watchDocument,
  watchList,
} from '#/data/query';
import type { DataRepository } from '#/data/repository';
import {
  mapRecords,
  showWholeList,
  type WholeList,
  watchWholeList,
  wholeFromServer,
} from '#/data/watchWholeList';
import { compareByDateDescending, once } from '#/kit/text/order';
import { cashCustody, cashHandover } from '#/model/cashCustody';
import {
  type CashDeskOpeningRecord,
  type CashMovementRecord,
  cashDeskOpening,
  cashMovement,
} from '#/model/cashMovement';
import { type CollectionRecord, collection } from '#/model/collection';
import type { CollectionName } from '#/model/collections';
import { recurringExpense } from '#/model/recurringExpense';

/** Cancelled money stays on record, but counts no more. */
const valid = <T extends { iptal: unknown }>(found: T[]) => found.filter((one) => !one.iptal);

const validNewestFirst = <T extends { iptal: unknown; tarih: Date }>(found: T[]) =>
  valid(found).sort(compareByDateDescending);

/** With those that were cancelled. */
export const watchCollectionsOfCustomer = (repository: DataRepository, customerId: string) =>
  watchList(
    { path: repository.path('tahsilatlar'), filters: [['musteriId', '==', customerId]] },
    collection.read,
  );

export const watchCollectionsBetween = (repository: DataRepository, start: Date, end: Date) =>
  showWholeList(
    { path: repository.path('tahsilatlar'), filters: between('tarih', start, end) },
    collection.read,
  ).pipe(mapRecords(validNewestFirst));

/** A job on which money was taken can't simply be deleted. Fails without a connection: this phone may not know. */
export async function hasCollections(repository: DataRepository, jobId: string): Promise<boolean> {
  const first = { path: repository.path('tahsilatlar'), filters: [['isId', '==', jobId] as const], limit: 1 };
  return (await readList(first, collection.read, 'server')).length > 0;
}

export const watchCashEntriesBetween = (repository: DataRepository, start: Date, end: Date) =>
  showWholeList(
    { path: repository.path('kasa'), filters: between('tarih', start, end) },
    cashMovement.read,
  ).pipe(mapRecords(validNewestFirst));

export interface CashBook {
  collections: CollectionRecord[];
  movements: CashMovementRecord[];
  /** Without the server's word the phone may hold a part of it, and no sum is right. */
  isComplete: boolean;
}

const cashBook = (
  collections: Observable<WholeList<CollectionRecord>>,
  movements: Observable<WholeList<CashMovementRecord>>,
): Observable<CashBook> =>
  combineLatest([collections, movements]).pipe(
    map(([taken, moved]) => ({
      collections: taken.records,
      movements: moved.records,
      isComplete: taken.isComplete && moved.isComplete,
    })),
  );

/** All money that went through the desk, with what was cancelled. */
export function showCashBook(repository: DataRepository, start: Date, end: Date): Observable<CashBook> {
  const filters = between('tarih', start, end);
  return cashBook(
    showWholeList({ path: repository.path('tahsilatlar'), filters }, collection.read),
    showWholeList({ path: repository.path('kasa'), filters }, cashMovement.read),
  );
}

/** What is dated before the count may have been written, or cancelled, after it. */
const cashSinceCount =
  (watch: typeof showWholeList) =>
  (repository: DataRepository, count: Date): Observable<CashBook> => {
    const since = <T extends { id: string }>(name: CollectionName, read: Read<T>, dates: readonly string[]) =>
      combineLatest(
        dates.map((date) => watch({ path: repository.path(name), filters: [[date, '>=', count]] }, read)),
      ).pipe(
        map((lists) => ({
          records: once(...lists.map(({ records }) => records)),
          isComplete: lists.every(({ isComplete }) => isComplete),
        })),
      );
    return cashBook(
      since('tahsilatlar', collection.read, ['tarih', 'iptalTarihi']),
      since('kasa', cashMovement.read, ['tarih', 'odendi', 'iptalTarihi']),
    );
  };
/** To count by. */
export const watchCashSinceCount = cashSinceCount(watchWholeList);
/** `watchCashSinceCount` to look at. */
export const showCashSinceCount = cashSinceCount(showWholeList);

/** Rent that was paid ahead lies in a month to come. Null while nothing was ever booked. */
export const watchNewestCashEntry = (repository: DataRepository): Observable<CashMovementRecord | null> =>
  watchList({ path: repository.path('kasa'), order: '-tarih', limit: 1 }, cashMovement.read).pipe(
    map(([newest = null]) => newest),
  );

/** Payments of earlier years don't name their entry in the desk: it was written at the same moment. */
export const loadCashEntriesAt = (repository: DataRepository, moment: Date) =>
  readList(
    { path: repository.path('kasa'), filters: [['tarih', '==', moment]], limit: 20 },
    cashMovement.read,
  );

/** For whoever has pressed "Ödendi". */
export const loadCashEntriesSince = (repository: DataRepository, since: Date) =>
  readListSoon(
    { path: repository.path('kasa'), filters: between('tarih', since, new Date()) },
    cashMovement.read,
    2,
  );

/** Null only on the server's word: a phone that doesn't have it would ask for another opening. */
export function watchCashDeskOpening(repository: DataRepository): Observable<CashDeskOpeningRecord | null> {
  const own = watchDocument(repository.path('kasaTanimlari', 'acilis')).pipe(
    filter(({ fields, fromCache }) => fields !== undefined || !fromCache),
    map(({ fields, fromCache }) => ({
      records: fields ? [cashDeskOpening.read('acilis', fields, new Date())] : [],
      isComplete: !fromCache,
    })),
  );
  const itself = { path: repository.path('kasaTanimlari'), filters: [['__name__', '==', 'acilis'] as const] };
  return serverMeanwhile(own, wholeFromServer(itself, cashDeskOpening.read)).pipe(
    map(({ records: [opening = null] }) => opening),
  );
}

/** By their day of the month. */
export const watchRecurringExpenses = (repository: DataRepository) =>
  watchList(
    { path: repository.path('kasaTanimlari'), filters: [['tur', '==', 'tekrar']] },
    recurringExpense.read,
  ).pipe(map((found) => found.sort((a, b) => a.gun - b.gun)));

/** Of one person or of all. The newest come first, so that a long history loses its old end. */
const ofPerson = (uid: string | undefined): Omit<Question, 'path'> => ({
  filters: uid ? [['kisiUid', '==', uid]] : [],
  order: '-tarih',
  limit: 1000,
});
export const watchCashCustody = (repository: DataRepository, uid?: string) =>
  watchWholeList({ path: repository.path('nakitZimmet'), ...ofPerson(uid) }, cashCustody.read).pipe(
    map(({ records }) => records),
  );
/** For those who answer it: somebody else may have done so meanwhile. */
export const handoverAsOfNow = (repository: DataRepository, id: string) =>
  readNow(repository.path('nakitTeslimleri', id), cashHandover.read);

/** What somebody says that he gave the office, and nobody has counted yet. */
export const watchWaitingHandovers = (repository: DataRepository) =>
  watchList(
    { path: repository.path('nakitTeslimleri'), filters: [['durum', '==', 'bekliyor']] },
    cashHandover.read,
  ).pipe(map((found) => found.sort(compareByDateDescending)));

export const watchCashHandovers = (repository: DataRepository, uid?: string) =>
  watchWholeList({ path: repository.path('nakitTeslimleri'), ...ofPerson(uid) }, cashHandover.read).pipe(
    map(({ records }) => records),
  );
