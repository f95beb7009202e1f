/** Microseconds since 1970. The server's clock: one value per commit, never repeated, never going back. */
export type Micros = number;

/** Values as the client sends them and as they are kept. */
export type WireValue =
  | { nullValue: null }
  | { booleanValue: boolean }
  | { integerValue: string }
  | { doubleValue: number | 'NaN' | 'Infinity' | '-Infinity' | '-0' }
  | { timestampValue: string }
  | { stringValue: string }
  | { bytesValue: string }
  | { referenceValue: string }
  | { geoPointValue: { latitude?: number; longitude?: number } }
  | { arrayValue: { values?: WireValue[] } }
  | { mapValue: { fields?: WireFields } };
export type WireFields = { [key: string]: WireValue };

/** A path is relative to the database: "users/abc/musteriler/xyz". */
export interface StoredDocument {
  path: string;
  fields: WireFields;
  createTime: Micros;
  updateTime: Micros;
}

export interface WireWrite {
  /** `name` is the full resource name: "projects/…/documents/users/abc". */
  update?: { name: string; fields?: WireFields };
  delete?: string;
  verify?: string;
  /** An empty list is a mask too: it leaves every field as it is. */
  updateMask?: { fieldPaths?: string[] };
  updateTransforms?: WireTransform[];
  currentDocument?: { exists?: boolean; updateTime?: string };
}
export interface WireTransform {
  fieldPath: string;
  setToServerValue?: 'REQUEST_TIME';
  increment?: WireValue;
  minimum?: WireValue;
  maximum?: WireValue;
  appendMissingElements?: { values?: WireValue[] };
  removeAllFromArray?: { values?: WireValue[] };
}
export interface WriteResult {
  updateTime: Micros;
  transformResults?: WireValue[];
}

export interface Change {
  path: string;
  before: StoredDocument | undefined;
  after: StoredDocument | undefined;
}
export interface Commit {
  time: Micros;
  /** One entry a document, however many writes touched it; documents that were only verified are absent. */
  changes: Change[];
  /** The uid of the person who wrote, "" for the server itself. */
  by: string;
  /** Restored and seeded data sets nothing in motion. */
  quiet?: boolean;
  /**
   * So much was stored at once that nobody is told each change: whoever keeps up with the documents looks himself for
   * what changed since this moment.
   */
  since?: Micros;
}
export interface CommitOptions {
  by?: string;
  /**
   * Runs inside the transaction, before anything is kept; what it throws undoes everything. The store still shows
   * the documents as they were. `time` is the moment that the batch's server times show, in whole milliseconds.
   */
  check?: (changes: Change[], writes: WireWrite[], time: Micros) => void;
  /** Recognises a batch that is sent again because its answer was lost: it gets the first answer. */
  repeatKey?: string;
  /** Nobody will ask for this answer again, so what changes nothing leaves nothing. An earlier one is still given. */
  keepsNoAnswer?: boolean;
  /** Takes effect once more all the same, and its answer takes the place of the first. */
  again?: boolean;
  quiet?: boolean;
}
export interface CommitResult {
  time: Micros;
  results: WriteResult[];
}

type Direction = 'ASCENDING' | 'DESCENDING';
export interface FieldFilter {
  field: { fieldPath: string };
  op:
    | 'EQUAL'
    | 'NOT_EQUAL'
    | 'LESS_THAN'
    | 'LESS_THAN_OR_EQUAL'
    | 'GREATER_THAN'
    | 'GREATER_THAN_OR_EQUAL'
    | 'IN'
    | 'NOT_IN'
    | 'ARRAY_CONTAINS'
    | 'ARRAY_CONTAINS_ANY';
  value: WireValue;
}
export interface UnaryFilter {
  field: { fieldPath: string };
  op: 'IS_NULL' | 'IS_NOT_NULL' | 'IS_NAN' | 'IS_NOT_NAN';
}
export type Filter =
  | { fieldFilter: FieldFilter }
  | { unaryFilter: UnaryFilter }
  | { compositeFilter: { op: 'AND' | 'OR'; filters: Filter[] } };
export interface Cursor {
  values?: WireValue[];
  before?: boolean;
}
export interface StructuredQuery {
  from?: { collectionId: string; allDescendants?: boolean }[];
  where?: Filter;
  orderBy?: { field: { fieldPath: string }; direction?: Direction }[];
  startAt?: Cursor;
  endAt?: Cursor;
  offset?: number;
  limit?: number | { value: number };
}
export interface Aggregation {
  alias: string;
  count?: { upTo?: { value: string } };
  sum?: { field: { fieldPath: string } };
  avg?: { field: { fieldPath: string } };
}

/** A query below a parent ("" = the database itself). */
export interface QueryTarget {
  parent: string;
  query: StructuredQuery;
}

export interface DocumentStore {
  /** The time of the newest commit. */
  readonly time: Micros;
  get(path: string): StoredDocument | undefined;
  query(target: QueryTarget): StoredDocument[];
  /** Paths of the collections right below a document. Some may have become empty. */
  collectionsBelow(path: string): string[];
  aggregate(target: QueryTarget, aggregations: Aggregation[]): { [alias: string]: WireValue };
  /** Whether a document belongs to the result, its limit left aside. */
  matches(target: QueryTarget, document: StoredDocument): boolean;
  /** All or nothing. Synchronous, and on the disk when it returns. Throws `StatusError`. */
  commit(writes: WireWrite[], options?: CommitOptions): CommitResult;
  /** Stores any amount in one piece, quietly. No document comes twice. */
  takeOver(pieces: Iterable<WireWrite[]>): void;
  /** The next documents of a collection behind a path, in the order of their paths. */
  page(collection: string, after: string, count: number): StoredDocument[];
  /** The client has read the answer, so the batch won't come again. */
  forgetRepeat(repeatKey: string): void;
  /**
   * Paths below the target that changed or went after `since`, for a client that comes back. `undefined`
   * when deletions of that time are no longer known: then it needs the whole result.
   */
  changedSince(target: QueryTarget, since: Micros): string[] | undefined;
  /**
   * Told of which moment a client still has documents. When this database didn't live through that moment, it is
   * a backup that was restored: then every document gets a new version, since clients ignore old ones and would
   * go on showing what was lost.
   */
  recognise(copyOf: Micros): void;
  /**
   * Called inside the transaction of each commit, several times when much is taken over. What the listener writes to
   * the database file is kept or lost together with the commit.
   */
  withinCommit(listener: (commit: Commit) => void): () => void;
  /** Called after each commit, in order. Returns the way to stop. */
  onCommit(listener: (commit: Commit) => void): () => void;
}
