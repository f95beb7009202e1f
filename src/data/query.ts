import {
  collection,
  count,
  type DocumentData,
  doc,
  type FirestoreError,
  getAggregateFromServer,
  getDoc,
  getDocFromCache,
  getDocFromServer,
  getDocs,
  getDocsFromCache,
  getDocsFromServer,
  limit,
  onSnapshot,
  orderBy,
  type Query,
  type QueryConstraint,
  type QuerySnapshot,
  query,
  snapshotEqual,
  sum,
  type WhereFilterOp,
  where,
} from 'firebase/firestore';
import { defer, delay, firstValueFrom, map, Observable, of, switchMap } from 'rxjs';
import { NeverRead, within } from '#/data/cloudFailure';
import { watchPieces } from '#/data/line/pieces';
import { type ShownList, storeLine } from '#/data/line/StoreLine';
import { store } from '#/data/store';
import { roundAwayFromZero } from '#/kit/text/numbers';
import type { Fields } from '#/model/writes';
import { saysOffline } from '#/platform/connection';
import { isLostDatabase } from '#/platform/lostDatabase';

// Which way a list is read:
// - shown on a page: `watchList`. Begin it at once, not inside `switchMap`: only then does a page hear that the phone
//   never had the list (`watchVehicleRequests`)
// - added up: `watchWholeList` with `onlyWhole`, for the phone may hold only a part
// - opened often and only looked at: `showWholeList`
// - shared by many pages: a list of `SharedLists`; what a button does waits for it, `await soon(list)`
// - before an action writes: `readNow`, for the one record
// - thousands at once, for a file: `readList` with "pastStore"

export type FieldFilter = readonly [field: string, comparison: WhereFilterOp, value: unknown];

/** A question to the database, as plain data. */
export interface Question {
  /** "users/<business>/teklifler" */
  path: string;
  filters?: readonly FieldFilter[];
  /** The field's name; "-tarih" begins with the latest. */
  order?: string;
  limit?: number;
  /** For a session's list of hundreds of records without an order: it comes piece by piece, each in its turn. */
  inPieces?: ShownList;
}

/** Dates count from the start on and up to the end, which is left out. */
export const between = (field: string, start: Date, end: Date): FieldFilter[] => [
  [field, '>=', start],
  [field, '<', end],
];

function build({ path, filters = [], order, limit: most }: Question): Query {
  const constraints: QueryConstraint[] = filters.map(([field, comparison, value]) =>
    where(field, comparison, value),
  );
  if (order) constraints.push(order.startsWith('-') ? orderBy(order.slice(1), 'desc') : orderBy(order));
  if (most) constraints.push(limit(most));
  return query(collection(store, path), ...constraints);
}

export type Read<T> = (id: string, document: Fields, now: Date) => T;

/** A pending server time reads as the phone's estimate, or new records would have no date for a moment. */
const fieldsOf = (document: { data(options?: { serverTimestamps: 'estimate' }): DocumentData | undefined }) =>
  document.data({ serverTimestamps: 'estimate' });

/** An unchanged record stays the same object from one result to the next, so that lists redraw only what is new. */
function recordReader<T>(read: Read<T>): (result: QuerySnapshot) => T[] {
  const records = new Map<string, T>();
  return (result) => {
    const now = new Date();
    for (const { type, doc: document } of result.docChanges()) {
      if (type === 'removed') records.delete(document.id);
      else records.set(document.id, read(document.id, fieldsOf(document)!, now));
    }
    return result.docs.map(({ id }) => records.get(id)!);
  };
}

/**
 * The result, and anew after each change; what the phone has comes first. Without a connection a page would say "there
 * is none" of a list that the phone never had: there it fails with `NeverRead`, and `useWatch` asks again.
 */
export const watchList = <T>(question: Question, read: Read<T>): Observable<T[]> =>
  defer(() => {
    const { asksForPage } = storeLine;
    const results = new Observable<QuerySnapshot>((listener) =>
      onSnapshot(build(question), {
        next: (result) => listener.next(result),
        error: (error: FirestoreError) => listener.error(error),
      }),
    );
    return results.pipe(
      // Whatever comes while the first is looked at takes its place.
      switchMap((result, index) =>
        asksForPage && index === 0 && result.empty && result.metadata.fromCache
          ? unlessNeverRead(result)
          : of(result),
      ),
      map(recordReader(read)),
    );
  });

/**
 * An empty result of the phone alone. The client notes in it whether it ever had the server's answer, but shows that to
 * nobody. In what it gives from its copy that note is always missing: so it is the same only where there was no answer.
 */
async function unlessNeverRead(result: QuerySnapshot): Promise<QuerySnapshot> {
  if (snapshotEqual(await getDocsFromCache(result.query), result)) throw new NeverRead();
  return result;
}

export interface ConfirmedList<T> {
  records: T[];
  /** The server has agreed; until then the phone may hold only a part. */
  confirmed: boolean;
  /** Records with changes that the server hasn't seen. */
  pending: ReadonlySet<string>;
}
export const watchConfirmedList = <T>(question: Question, read: Read<T>): Observable<ConfirmedList<T>> =>
  question.inPieces
    ? watchPieces(question, (piece) => watchWhole(piece, read), question.inPieces)
    : watchWhole(question, read);

const watchWhole = <T>(question: Question, read: Read<T>): Observable<ConfirmedList<T>> =>
  new Observable((listener) => {
    const recordsOf = recordReader(read);
    return onSnapshot(
      build(question),
      { includeMetadataChanges: true },
      {
        next: (result) =>
          listener.next({
            records: recordsOf(result),
            confirmed: !result.metadata.fromCache,
            get pending() {
              const waiting = result.docs.filter((document) => document.metadata.hasPendingWrites);
              return new Set(waiting.map(({ id }) => id));
            },
          }),
        error: (error: FirestoreError) => listener.error(error),
      },
    );
  });

/** One document; null while there is none. */
export const watchOne = <T>(path: string, read: Read<T>): Observable<T | null> =>
  new Observable((listener) =>
    onSnapshot(doc(store, path), {
      next: (document) => {
        const fields = fieldsOf(document);
        listener.next(fields ? read(document.id, fields, new Date()) : null);
      },
      error: (error: FirestoreError) => listener.error(error),
    }),
  );

export interface FoundDocument {
  fields: Fields | undefined;
  /** A document missing in the phone's copy may well exist on the server. */
  fromCache: boolean;
  /** The phone is still sending what it wrote there. */
  pending?: boolean;
}
export const watchDocument = (path: string): Observable<FoundDocument> =>
  new Observable((listener) =>
    onSnapshot(
      doc(store, path),
      { includeMetadataChanges: true },
      {
        next: (document) =>
          listener.next({
            fields: fieldsOf(document),
            fromCache: document.metadata.fromCache,
            pending: document.metadata.hasPendingWrites,
          }),
        error: (error: FirestoreError) => listener.error(error),
      },
    ),
  );

/**
 * A record as it stands at this moment. The phone's own copy may be a day old, so the server has a second to say
 * better; without a connection the copy counts. A phone that says itself that it has none hardly waits: only a server on
 * its own machine can answer then. Null when there is no such record, or none that he may read. The server also refuses
 * what it doesn't have yet: what the phone is still sending counts.
 */
export async function readNow<T>(path: string, read: Read<T>): Promise<T | null> {
  let copy: FoundDocument | undefined;
  const answer = watchDocument(path).pipe(
    switchMap((found) => {
      copy = found;
      return found.fromCache ? of(found).pipe(delay(saysOffline() ? 100 : 1_000)) : of(found);
    }),
  );
  const found = await firstValueFrom(answer).catch((error) => {
    // That says nothing about the record.
    if (isLostDatabase(error)) throw error;
    return copy?.pending ? copy : undefined;
  });
  return found?.fields ? read(path.slice(path.lastIndexOf('/') + 1), found.fields, new Date()) : null;
}

const readers = { server: getDocsFromServer, phone: getDocsFromCache, anywhere: getDocs };

/**
 * "pastStore" asks the server without keeping the answer: thousands of documents are there in a second, which a phone
 * stores in ten. For sums, comparisons and files. Nobody may change what he sees of it: the phone doesn't know these
 * documents.
 */
export async function readList<T>(
  question: Question,
  read: Read<T>,
  from: keyof typeof readers | 'pastStore' = 'anywhere',
): Promise<T[]> {
  if (from !== 'pastStore') return recordReader(read)(await readers[from](build(question)));
  const pastStore = await import('#/data/line/pastStore').catch(() => undefined);
  // Where its code didn't come, the store asks the same server.
  return pastStore ? pastStore.readPastStore(question, read) : readList(question, read, 'server');
}

/**
 * A slow connection isn't waited for: after six seconds the phone's own copy has to do, sooner for whoever has pressed
 * "Kaydet".
 */
export const readListSoon = <T>(question: Question, read: Read<T>, seconds = 6): Promise<T[]> =>
  within(seconds, readList(question, read)).catch(() => readList(question, read, 'phone'));

/** From the phone alone it fails when the phone has no copy. */
const documentReaders = { server: getDocFromServer, phone: getDocFromCache, anywhere: getDoc };

export async function readOne<T>(
  path: string,
  read: Read<T>,
  from: keyof typeof documentReaders = 'anywhere',
): Promise<T | null> {
  const document = await documentReaders[from](doc(store, path));
  const fields = fieldsOf(document);
  return fields ? read(document.id, fields, new Date()) : null;
}

/** As with a list: after six seconds the phone's copy. Fails when there is none. */
export const readOneSoon = <T>(path: string, read: Read<T>): Promise<T | null> =>
  within(6, readOne(path, read)).catch(() => readOne(path, read, 'phone'));

/** Worked out by the server, so it needs a connection. */
export async function sumOfField(question: Question, field: string): Promise<number> {
  const result = await getAggregateFromServer(build(question), { sum: sum(field) });
  return roundAwayFromZero(result.data().sum ?? 0);
}
export async function countOf(question: Question): Promise<number> {
  const result = await getAggregateFromServer(build(question), { count: count() });
  return result.data().count;
}
export async function countAndSum(
  question: Question,
  field: string,
): Promise<{ count: number; sum: number }> {
  const result = await getAggregateFromServer(build(question), { count: count(), sum: sum(field) });
  return { count: result.data().count, sum: roundAwayFromZero(result.data().sum ?? 0) };
}

/** An id for a record that is about to be written. */
export const newId = (): string => doc(collection(store, 'yeni')).id;
