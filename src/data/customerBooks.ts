import { combineLatest, map, type Observable, of, scan } from 'rxjs';
import { serverMeanwhile } from '#/data/line/serverFirst';
import { type FieldFilter, type Read, watchConfirmedList } from '#/data/query';
import type { DataRepository } from '#/data/repository';
import { type WholeList, waitedLong, watchWholeList, wholeFromServer } from '#/data/watchWholeList';
import { compareByDateDescending } from '#/kit/text/order';
import { type AppointmentRecord, appointment } from '#/model/appointment';
import { type CollectionRecord, collection } from '#/model/collection';
import type { CollectionName } from '#/model/collections';
import { device } from '#/model/device';
import { type JobRecord, job } from '#/model/job';
import { type QuoteRecord, quote } from '#/model/quote';
import { isSalesRepresentative } from '#/model/user';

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

/** Waits a moment for the server, then shows what the phone has, unless `watch` reads the lists in another way. */
export function watchCustomerBooks(
  repository: DataRepository,
  customerId: string,
  watch = watchWholeList,
): Observable<WatchedBooks> {
  const sells = repository.isBusinessAccount;
  const ofCustomer = <T>(name: CollectionName, read: Read<T>): Observable<WholeList<T>> =>
    watch({ path: repository.path(name), filters: [['musteriId', '==', customerId]] }, read);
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

export interface CustomerHistory<T> {
  records: T[];
  /** Whether these are all, or only those that the phone happened to keep. Undefined until that is known. */
  isComplete: boolean | undefined;
}

export const showJobsOfCustomer = (repository: DataRepository, customerId: string) =>
  showHistory(repository, 'isler', [['musteriId', '==', customerId]], job.read).pipe(map(newestFirst));

/** Who works alone books each visit as a job when he ends it. */
export const showFinishedVisitsOfCustomer = (
  repository: DataRepository,
  customerId: string,
): Observable<CustomerHistory<AppointmentRecord>> => {
  if (!repository.isBusinessAccount) return of({ records: [], isComplete: true });
  const finished: FieldFilter[] = [
    ['musteriId', '==', customerId],
    ['durum', '==', 'tamam'],
  ];
  return showHistory(repository, 'randevular', finished, appointment.read);
};

/** Sales staff find only what they prepared themselves. */
export const showQuotesOfCustomer = (repository: DataRepository, customerId: string) => {
  const own = repository.scopeToCurrentUser('hazirlayanUid');
  const his: FieldFilter[] = [...own, ['musteriId', '==', customerId]];
  return showHistory(repository, 'teklifler', his, quote.read).pipe(map(newestFirst));
};

/** Sales staff find only their own. All visits of a sales representative are meetings, though they are stored as work. */
export const showMeetingsOfCustomer = (repository: DataRepository, customerId: string) => {
  const his: FieldFilter[] = [
    ...repository.scopeToCurrentUser('satisciUid'),
    ['musteriId', '==', customerId],
  ];
  if (!isSalesRepresentative(repository.business)) his.push(['tur', '==', 'gorusme']);
  return showHistory(repository, 'randevular', his, appointment.read);
};

/** Until the phone has the list of all devices. */
export const showDevicesOfCustomer = (repository: DataRepository, customerId: string) =>
  showHistory(repository, 'cihazlar', [['musteriId', '==', customerId]], device.read);

const newestFirst = <T extends { tarih: Date }>({ records, isComplete }: CustomerHistory<T>) => ({
  records: records.sort(compareByDateDescending),
  isComplete,
});

/** To look at: what the phone has comes at once, unless the server is quicker. */
function showHistory<T extends { id: string }>(
  repository: DataRepository,
  name: CollectionName,
  filters: readonly FieldFilter[],
  read: Read<T>,
): Observable<CustomerHistory<T>> {
  const question = { path: repository.path(name), filters };
  const own = combineLatest([watchConfirmedList(question, read), waitedLong()]).pipe(
    scan(
      (before: CustomerHistory<T>, [{ records, confirmed }, late]) => ({
        records,
        isComplete: before.isComplete || confirmed || (late ? false : undefined),
      }),
      { records: [], isComplete: undefined },
    ),
  );
  return serverMeanwhile(own, wholeFromServer(question, read));
}
