import { catchError, map, NEVER, type Observable } from 'rxjs';
import { between, type FieldFilter, type Question, readList, watchList, watchOne } from '#/data/query';
import type { DataRepository } from '#/data/repository';
import { compareByDateAscending, compareByDateDescending } from '#/kit/text/order';
import { cashCustody, cashHandover } from '#/model/cashCustody';
import { cashDeskOpening, cashMovement } from '#/model/cashMovement';
import { collection } from '#/model/collection';
import { record } from '#/model/record';
import { recurringExpense } from '#/model/recurringExpense';
import { type RefundEntry, refundFields } from '#/model/refund';

/** Cancelled money stays on record, but most lists count only what is valid. */
interface Kept {
  withCancelled?: boolean;
}
const valid = <T extends { iptal: unknown }>(found: T[], { withCancelled = false }: Kept) =>
  withCancelled ? found : found.filter((one) => !one.iptal);

const collections = (repository: DataRepository, filters: readonly FieldFilter[], kept: Kept = {}) =>
  watchList({ path: repository.path('tahsilatlar'), filters }, collection.read).pipe(
    map((found) => valid(found, kept)),
  );

/** Oldest first, as on an account statement. */
export const watchCollectionsOfCustomer = (repository: DataRepository, customerId: string, kept?: Kept) =>
  collections(repository, [['musteriId', '==', customerId]], kept).pipe(
    map((found) => found.sort(compareByDateAscending)),
  );

export const watchCollectionsBetween = (repository: DataRepository, start: Date, end: Date, kept?: Kept) =>
  collections(repository, between('tarih', start, end), kept).pipe(
    map((found) => found.sort(compareByDateDescending)),
  );

/** A job on which money was taken can't simply be deleted. Fails without a connection: this phone may not know. */
export async function hasCollections(repository: DataRepository, jobId: string): Promise<boolean> {
  const first = { path: repository.path('tahsilatlar'), filters: [['isId', '==', jobId] as const], limit: 1 };
  return (await readList(first, collection.read, 'server')).length > 0;
}

export const watchCashEntriesBetween = (
  repository: DataRepository,
  start: Date,
  end: Date,
  kept: Kept = {},
) =>
  watchList({ path: repository.path('kasa'), filters: between('tarih', start, end) }, cashMovement.read).pipe(
    map((found) => valid(found, kept).sort(compareByDateDescending)),
  );

/** Payments of earlier years don't name their entry in the desk: it was written at the same moment. */
export const loadCashEntriesAt = (repository: DataRepository, moment: Date) =>
  readList(
    { path: repository.path('kasa'), filters: [['tarih', '==', moment]], limit: 20 },
    cashMovement.read,
  );

export const watchCashDeskOpening = (repository: DataRepository) =>
  watchOne(repository.path('kasaTanimlari', 'acilis'), cashDeskOpening.read);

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
  watchList({ path: repository.path('nakitZimmet'), ...ofPerson(uid) }, cashCustody.read);
export const watchCashHandovers = (repository: DataRepository, uid?: string) =>
  watchList({ path: repository.path('nakitTeslimleri'), ...ofPerson(uid) }, cashHandover.read);

const refunds = record(refundFields);
/**
 * What was given back on a sale ("teklifler") or job ("isler"); `refundedTotal` adds it up. The sale is shown
 * without it rather than not at all, so a failure says nothing.
 */
export const watchRefunds = (
  repository: DataRepository,
  of: 'teklifler' | 'isler',
  id: string,
): Observable<{ iadeler: RefundEntry[]; iadeEdilen: number }> =>
  watchOne(repository.path(of, id), refunds.read).pipe(
    map((found) => found ?? { iadeler: [], iadeEdilen: 0 }),
    catchError(() => NEVER),
  );
