import { AsyncLocalStorage } from 'node:async_hooks';
import { randomInt } from 'node:crypto';
import { type Fields, plus, removed, serverTime, union, without } from '#/model/writes';
import type {
  CollectionReference,
  Comparison,
  Database,
  DocumentReference,
  FieldValues,
  Query,
  QueryDocumentSnapshot,
  QuerySnapshot,
  Transaction,
} from '#cloud/functions/cloud';
import { checkDocumentPath, collectionOf, idOf, writeFieldPath } from '#cloud/local/documents/names';
import { readableFields, toWire } from '#cloud/local/documents/plainValues';
import type {
  DocumentStore,
  FieldFilter,
  QueryTarget,
  StoredDocument,
  StructuredQuery,
  WireWrite,
} from '#cloud/local/documents/types';
import { wireWrite } from '#cloud/local/documents/wireWrite';
import { StatusError } from '#cloud/local/status';

export const serverFieldValues: FieldValues = {
  serverTimestamp: () => serverTime,
  increment: plus,
  delete: () => removed,
  arrayUnion: union,
  arrayRemove: without,
};

/** The documents for functions and triggers, which stand above the access rules. `by` is the person they act for. */
export function openServerDatabase(store: DocumentStore, { by = '' } = {}): Database {
  return {
    doc: (path) => new ServerDocument(store, checkDocumentPath(path)),
    collection: (path) => new ServerCollection(store, path),
    collectionGroup: (collectionId) =>
      new ServerQuery(store, { parent: '', query: { from: [{ collectionId, allDescendants: true }] } }),
    runTransaction: (run) => alone(store, () => attempt(store, by, run)),
  };
}

class ServerDocument implements DocumentReference {
  constructor(
    private readonly store: DocumentStore,
    readonly path: string,
  ) {}
  get id(): string {
    return idOf(this.path);
  }
  async get() {
    return this.snapshotOf(this.store.get(this.path));
  }
  async listCollections() {
    return this.store.collectionsBelow(this.path).map((path) => new ServerCollection(this.store, path));
  }
  snapshotOf(document: StoredDocument | undefined) {
    return {
      id: this.id,
      ref: this,
      exists: document !== undefined,
      data: () => document && readableFields(document.fields),
    };
  }
}

const operators: Record<Comparison, FieldFilter['op']> = {
  '<': 'LESS_THAN',
  '<=': 'LESS_THAN_OR_EQUAL',
  '==': 'EQUAL',
  '!=': 'NOT_EQUAL',
  '>=': 'GREATER_THAN_OR_EQUAL',
  '>': 'GREATER_THAN',
  in: 'IN',
  'not-in': 'NOT_IN',
  'array-contains': 'ARRAY_CONTAINS',
};

export class ServerQuery implements Query {
  constructor(
    protected readonly store: DocumentStore,
    readonly target: QueryTarget,
  ) {}

  where(field: string, comparison: Comparison, value: unknown): Query {
    const fieldFilter = { field: fieldOf(field), op: operators[comparison], value: toWire(value) };
    const { where } = this.target.query;
    const filters = [
      ...(where && 'compositeFilter' in where ? where.compositeFilter.filters : []),
      { fieldFilter },
    ];
    return this.with({ where: { compositeFilter: { op: 'AND', filters } } });
  }
  orderBy(field: string, direction: 'asc' | 'desc' = 'asc'): Query {
    const order = {
      field: fieldOf(field),
      direction: direction === 'desc' ? 'DESCENDING' : 'ASCENDING',
    } as const;
    return this.with({ orderBy: [...(this.target.query.orderBy ?? []), order] });
  }
  limit(count: number): Query {
    return this.with({ limit: count });
  }
  async get(): Promise<QuerySnapshot> {
    return this.snapshotOf(this.documents());
  }

  documents(): StoredDocument[] {
    return this.store.query(this.target);
  }
  snapshotOf(documents: StoredDocument[]): QuerySnapshot {
    const docs = documents.map((document) =>
      new ServerDocument(this.store, document.path).snapshotOf(document),
    );
    return { docs: docs as QueryDocumentSnapshot[] };
  }
  private with(more: Partial<StructuredQuery>): Query {
    return new ServerQuery(this.store, { ...this.target, query: { ...this.target.query, ...more } });
  }
}

class ServerCollection extends ServerQuery implements CollectionReference {
  constructor(
    store: DocumentStore,
    private readonly path: string,
  ) {
    super(store, { parent: collectionOf(path), query: { from: [{ collectionId: idOf(path) }] } });
  }
  get id(): string {
    return idOf(this.path);
  }
  doc(id = freshId()): DocumentReference {
    return new ServerDocument(this.store, checkDocumentPath(`${this.path}/${id}`));
  }
}

const fieldOf = (name: string) => ({ fieldPath: writeFieldPath(name.split('.')) });

const letters = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789';
const freshId = () => Array.from({ length: 20 }, () => letters[randomInt(letters.length)]).join('');

const lines = new WeakMap<DocumentStore, Promise<unknown>>();
const within = new AsyncLocalStorage<true>();

/** One transaction after the other, so that two that start together needn't repeat each other's work. */
async function alone<T>(store: DocumentStore, run: () => Promise<T>): Promise<T> {
  if (within.getStore())
    throw new Error('A transaction would wait for itself: it can not begin inside another.');
  const before = lines.get(store);
  const result = (before ?? Promise.resolve()).then(run);
  lines.set(
    store,
    result.catch(() => {}),
  );
  return result;
}

/** Runs again when a phone changed what was read, which only happens while `run` waits for something slow. */
async function attempt<T>(
  store: DocumentStore,
  by: string,
  run: (transaction: Transaction) => Promise<T>,
): Promise<T> {
  for (let left = 5; left > 0; left--) {
    const transaction = new ServerTransaction(store);
    const result = await within.run(true, () => run(transaction));
    if (!transaction.isOutdated()) {
      if (transaction.writes.length > 0) store.commit(transaction.writes, { by });
      return result;
    }
  }
  throw new StatusError('ABORTED', 'Others kept changing the same documents. Please try again.');
}

class ServerTransaction implements Transaction {
  readonly writes: WireWrite[] = [];
  readonly #reads: { documents: () => StoredDocument[]; versions: string }[] = [];
  readonly #start;

  constructor(private readonly store: DocumentStore) {
    this.#start = store.time;
  }

  get(reference: DocumentReference): ReturnType<DocumentReference['get']>;
  get(query: Query): Promise<QuerySnapshot>;
  async get(what: DocumentReference | Query): Promise<unknown> {
    if (this.writes.length > 0) throw new Error('A transaction reads before it writes.');
    if (what instanceof ServerDocument) {
      return what.snapshotOf(
        this.#read(() => [this.store.get(what.path)].filter((found) => found !== undefined))[0],
      );
    }
    if (what instanceof ServerQuery) return what.snapshotOf(this.#read(() => what.documents()));
    throw new TypeError('This document or query belongs to another database.');
  }
  create({ path }: DocumentReference, fields: Fields): void {
    this.writes.push(wireWrite({ path, create: fields }));
  }
  set({ path }: DocumentReference, fields: Fields, options?: { merge: boolean }): void {
    this.writes.push(wireWrite(options?.merge ? { path, merge: fields } : { path, set: fields }));
  }
  update({ path }: DocumentReference, fields: Fields): void {
    this.writes.push(wireWrite({ path, update: fields }));
  }
  delete({ path }: DocumentReference): void {
    this.writes.push(wireWrite({ path, delete: true }));
  }

  isOutdated(): boolean {
    if (this.store.time === this.#start) return false;
    return this.#reads.some(({ documents, versions }) => versionsOf(documents()) !== versions);
  }

  #read(documents: () => StoredDocument[]): StoredDocument[] {
    const found = documents();
    this.#reads.push({ documents, versions: versionsOf(found) });
    return found;
  }
}

const versionsOf = (documents: StoredDocument[]) =>
  documents.map(({ path, updateTime }) => `${path} ${updateTime}`).join('\n');
