import { combineLatest, distinctUntilChanged, filter, map, type Observable, of, scan } from 'rxjs';
import { type Read, watchConfirmedList } from '#/data/query';
import type { DataRepository } from '#/data/repository';
import { type WholeList, waitedLong, watchWholeList } from '#/data/watchWholeList';
import { type CollectionRecord, collection } from '#/model/collection';
import type { CollectionName } from '#/model/collections';
import { type JobRecord, job } from '#/model/job';
import { type QuoteRecord, quote } from '#/model/quote';

/** Everything on record between the business and one customer. */
export interface CustomerBooks {
  jobs: readonly JobRecord[];
  /** Empty where no money is collected on quotes. */
  quotes: readonly QuoteRecord[];
  /** Without the cancelled ones. */
  collections: readonly CollectionRecord[];
}

interface WatchedBooks {
  books: CustomerBooks;
  /** False while the phone has only what it happened to keep: a sum of that is nothing to send. */
  isComplete: boolean;
}

/** Waits a moment for the server, then shows what the phone has. */
export function watchCustomerBooks(repository: DataRepository, customerId: string): Observable<WatchedBooks> {
  const sells = repository.isBusinessAccount;
  const ofCustomer = <T>(name: CollectionName, read: Read<T>): Observable<WholeList<T>> =>
    watchWholeList({ path: repository.path(name), filters: [['musteriId', '==', customerId]] }, read);
  const none: WholeList<QuoteRecord> = { records: [], isComplete: true };
  return combineLatest([
    ofCustomer('isler', job.read),
    sells ? ofCustomer('teklifler', quote.read) : of(none),
    ofCustomer('tahsilatlar', collection.read),
  ]).pipe(
    map(([jobs, quotes, collections]) => ({
      books: {
        jobs: jobs.records,
        quotes: quotes.records,
        // Where sales are no debts, what was paid on them is no credit.
        collections: collections.records.filter((one) => !one.iptal && (sells || one.teklifId === '')),
      },
      isComplete: jobs.isComplete && quotes.isComplete && collections.isComplete,
    })),
  );
}

/**
 * Whether all jobs and quotes of a customer are here, or only those that the phone happened to keep. Says nothing
 * while the server may still answer.
 */
export function watchHistoryIsComplete(repository: DataRepository, customerId: string): Observable<boolean> {
  const names = repository.isBusinessAccount ? (['isler', 'teklifler'] as const) : (['isler'] as const);
  const parts = names.map((name) =>
    watchConfirmedList(
      { path: repository.path(name), filters: [['musteriId', '==', customerId]] },
      (id) => id,
    ).pipe(scan((before, { confirmed }) => before || confirmed, false)),
  );
  return combineLatest([combineLatest(parts), waitedLong()]).pipe(
    map(([answered, late]) => ({ isComplete: answered.every(Boolean), late })),
    filter(({ isComplete, late }) => isComplete || late),
    map(({ isComplete }) => isComplete),
    distinctUntilChanged(),
  );
}
