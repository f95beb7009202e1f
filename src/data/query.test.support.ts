/*
 * A question becomes a wire query target, the guard judges it for one uid, and the in-memory store
 * then answers; records pass through the caller's `read`. `repositoryOf` sets the shared `asking`,
 * so call it before asking anything: promises take that uid when called, watchers when subscribed
 * to. `write` goes straight to the store without a guard call here, and each commit makes the live
 * watchers ask again.
 */
import Database from 'better-sqlite3';
import { map, Observable } from 'rxjs';
import { vi } from 'vitest';
import type { ConfirmedList, Question, Read } from '#/data/query';
import { DataRepository } from '#/data/repository';
import { readUserProfile } from '#/model/user';
import type { Write } from '#/model/writes';
import { collectionOf, idOf, nameOfPath } from '#cloud/local/documents/names';
import { fromWire, readableFields, toWire } from '#cloud/local/documents/plainValues';
import { openDocumentStore } from '#cloud/local/documents/store';
import type { Aggregation, FieldFilter, Filter, QueryTarget } from '#cloud/local/documents/types';
import { wireWrite } from '#cloud/local/documents/wireWrite';
import { openGuard } from '#cloud/local/rules/guard';
import { StatusError } from '#cloud/local/status';
import { person, rulesText } from '#cloud/rules/testRules';

/*
 * Stands in for `query.ts`: vi.mock('#/data/query', () => import('#/data/query.test.support')). The questions are
 * answered in memory by the local cloud's own store, which refuses what lacks an index, behind the real rules.
 */
const store = openDocumentStore(new Database(':memory:'));
const guard = openGuard(store, rulesText('firestore.rules'));
let asking = '';
const signedIn = (uid: string) =>
  person(uid, { firebase: { sign_in_provider: 'password', sign_in_second_factor: 'totp' } });

export const write = (writes: readonly Write[]) =>
  void store.commit(
    writes.map((one) => wireWrite(one)),
    { quiet: true },
  );

/** This person's view of his business. He also asks the questions that follow. */
export function repositoryOf(uid: string): DataRepository {
  asking = uid;
  // The `!` expects the profile to be in the store already: write `users/<id>` first, and the
  // business's document too, or this throws.
  const read = (id: string) => readUserProfile(id, readableFields(store.get(`users/${id}`)!.fields));
  const own = read(uid);
  // Someone with an `isletmeUid` works in that business: with 'b1' the repository is opened for
  // b1, while the guard still judges him by his own uid.
  const business = own.isletmeUid ? read(own.isletmeUid) : own;
  return new DataRepository(business.id, () => ({ person: own, business }));
}

const operators: Record<string, FieldFilter['op']> = {
  '<': 'LESS_THAN',
  '==': 'EQUAL',
  '>=': 'GREATER_THAN_OR_EQUAL',
  '>': 'GREATER_THAN',
  in: 'IN',
  'array-contains': 'ARRAY_CONTAINS',
};

function targetOf({ path, filters = [], order, limit }: Question): QueryTarget {
  const conditions = filters.map(([fieldPath, comparison, value]): Filter => {
    const field = { fieldPath };
    if (value === null) return { unaryFilter: { field, op: 'IS_NULL' } };
    // A document id is compared as a reference to the whole document, so for path 'notlar' the
    // value 'x' becomes the name of 'notlar/x'.
    const stored =
      fieldPath === '__name__' ? { referenceValue: nameOfPath(`${path}/${value}`) } : toWire(value);
    return { fieldFilter: { field, op: operators[comparison]!, value: stored } };
  });
  // '-tarih' gives the field tarih, DESCENDING; 'tarih' gives ASCENDING.
  const orderBy = order && {
    field: { fieldPath: order.replace('-', '') },
    direction: order.startsWith('-') ? ('DESCENDING' as const) : ('ASCENDING' as const),
  };
  // Absent parts are left out altogether: spreading false, undefined or 0 adds nothing, so a limit
  // of 0 means no limit.
  return {
    parent: collectionOf(path),
    query: {
      from: [{ collectionId: idOf(path) }],
      ...(conditions.length > 0 && {
        where: { compositeFilter: { op: 'AND' as const, filters: conditions } },
      }),
      ...(orderBy && { orderBy: [orderBy] }),
      ...(limit && { limit }),
    },
  };
}

function answer<T>(question: Question, read: Read<T>, by: string): T[] {
  const target = targetOf(question);
  guard.query(target, signedIn(by));
  return store.query(target).map(({ path, fields }) => read(idOf(path), readableFields(fields), new Date()));
}

function answerOne<T>(path: string, read: Read<T>, by: string): T | null {
  guard.read(path, signedIn(by));
  const found = store.get(path);
  return found ? read(idOf(path), readableFields(found.fields), new Date()) : null;
}

const listening = new Set<() => void>();
/** Answers come in any order: what hangs on another answer is told first, when that one is still the old. */
store.onCommit(() => {
  // The round runs over a copy, so a watcher that begins during it isn't told a second time. One
  // that an earlier `tell` has unsubscribed is skipped.
  for (const tell of [...listening].reverse()) if (listening.has(tell)) tell();
});

/** Whoever began to listen keeps asking, whatever others do. */
const live = <T>(ask: (by: string) => T) =>
  new Observable<T>((listener) => {
    const by = asking;
    const tell = () => {
      try {
        listener.next(ask(by));
      } catch (error) {
        listener.error(asClientSays(error));
      }
    };
    // Added before the first answer, so that the returned teardown has something to remove even if
    // that answer already fails or unsubscribes.
    listening.add(tell);
    tell();
    return () => listening.delete(tell);
  });

/**
 * 'PERMISSION_DENIED' becomes 'permission-denied', the form of the client library's codes. Other
 * errors pass unchanged.
 */
const asClientSays = (error: unknown) =>
  error instanceof StatusError
    ? Object.assign(error, { code: error.status.toLowerCase().replaceAll('_', '-') })
    : error;

export const { between, newId } = await vi.importActual<typeof import('#/data/query')>('#/data/query');

export const watchList = <T>(question: Question, read: Read<T>) => live((by) => answer(question, read, by));
/**
 * The store here is the only copy, so its answer is already the server's: confirmed, with nothing
 * pending. `inPieces` has no effect, since `targetOf` doesn't read it.
 */
export const watchConfirmedList = <T>(question: Question, read: Read<T>): Observable<ConfirmedList<T>> =>
  watchList(question, read).pipe(map((records) => ({ records, confirmed: true, pending: new Set() })));
export const watchDocument = (path: string) =>
  live((by) => ({ fields: answerOne(path, (_, fields) => fields, by) ?? undefined, fromCache: false }));
export const watchOne = <T>(path: string, read: Read<T>) => live((by) => answerOne(path, read, by));
export const readList = async <T>(question: Question, read: Read<T>) => answer(question, read, asking);
export const readListSoon = readList;
/**
 * Async turns an error thrown by the guard into a rejection; `readNow` needs that for its `catch`.
 */
export const readOne = async <T>(path: string, read: Read<T>) => answerOne(path, read, asking);
export const readOneSoon = readOne;
export const readNow = <T>(path: string, read: Read<T>) => readOne(path, read).catch(() => null);

async function aggregate(question: Question, ...aggregations: Aggregation[]) {
  const target = targetOf(question);
  guard.query(target, signedIn(asking), aggregations);
  const found = store.aggregate(target, aggregations);
  // Callers take results by position: `countAndSum` asks for count, then sum, so the store must
  // keep that order. A null result counts as 0.
  return Object.values(found).map((value) => Number(fromWire(value) ?? 0));
}
const sum = (fieldPath: string): Aggregation => ({ alias: 'sum', sum: { field: { fieldPath } } });
const count: Aggregation = { alias: 'count', count: {} };

export const sumOfField = async (question: Question, field: string) =>
  (await aggregate(question, sum(field)))[0]!;
export const countOf = async (question: Question) => (await aggregate(question, count))[0]!;
export async function countAndSum(question: Question, field: string) {
  const [counted, summed] = await aggregate(question, count, sum(field));
  return { count: counted!, sum: summed! };
}
