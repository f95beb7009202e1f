import type { HomeTarget } from '#/model/homeTarget';
import type { Fields, Write } from '#/model/writes';

/*
 * What functions and triggers use of the cloud, by the names of the hosted cloud's own server client: it fits
 * here as it is, and so do the local server's database and the one of the tests.
 */

interface DocumentSnapshot {
  readonly id: string;
  readonly exists: boolean;
  readonly ref: DocumentReference;
  data(): Fields | undefined;
}
export interface QueryDocumentSnapshot extends DocumentSnapshot {
  data(): Fields;
}
export interface QuerySnapshot {
  readonly docs: QueryDocumentSnapshot[];
}
export interface DocumentReference {
  readonly id: string;
  readonly path: string;
  get(): Promise<DocumentSnapshot>;
  /** The collections below this document. */
  listCollections(): Promise<CollectionReference[]>;
}
export type Comparison = '<' | '<=' | '==' | '!=' | '>=' | '>' | 'in' | 'not-in' | 'array-contains';
export interface Query {
  where(field: string, comparison: Comparison, value: unknown): Query;
  orderBy(field: string, direction?: 'asc' | 'desc'): Query;
  limit(count: number): Query;
  get(): Promise<QuerySnapshot>;
}
export interface CollectionReference extends Query {
  readonly id: string;
  /** Without an id: a fresh one. */
  doc(id?: string): DocumentReference;
}
export interface Transaction {
  get(reference: DocumentReference): Promise<DocumentSnapshot>;
  get(query: Query): Promise<QuerySnapshot>;
  create(reference: DocumentReference, fields: Fields): unknown;
  set(reference: DocumentReference, fields: Fields, options?: { merge: boolean }): unknown;
  update(reference: DocumentReference, fields: Fields): unknown;
  delete(reference: DocumentReference): unknown;
}
export interface Database {
  doc(path: string): DocumentReference;
  collection(path: string): CollectionReference;
  /** All collections of this name, whosever they are. A field needs an index of its own for it. */
  collectionGroup(id: string): Query;
  /** All reads come before the first write. It may run again when somebody else wrote in between. */
  runTransaction<T>(run: (transaction: Transaction) => Promise<T>): Promise<T>;
}

/** Makers of the marks that stand for a change of a field. */
export interface FieldValues {
  serverTimestamp(): unknown;
  increment(amount: number): unknown;
  delete(): unknown;
  arrayUnion(...elements: unknown[]): unknown;
  arrayRemove(...elements: unknown[]): unknown;
}

export interface Account {
  readonly uid: string;
  readonly email?: string;
}
/** Sign-ins. Failures carry a `code` such as "auth/email-already-exists" or "auth/user-not-found". */
export interface Accounts {
  /** Without a password nobody can sign in until one is set. */
  createUser(properties: { email: string; password?: string; uid?: string }): Promise<Account>;
  getUser(uid: string): Promise<Account>;
  getUserByEmail(email: string): Promise<Account>;
  updateUser(uid: string, properties: { password?: string; disabled?: boolean }): Promise<Account>;
  revokeRefreshTokens(uid: string): Promise<void>;
  deleteUser(uid: string): Promise<void>;
}

/** One file of the file store. It needs not exist yet. */
export interface StoredFile {
  /** Its path: "users/abc/faturalar/xyz.pdf". */
  readonly name: string;
  /** Known for files that `getFiles` found. */
  readonly metadata: {
    size?: string | number;
    contentType?: string;
    timeCreated?: string;
    metadata?: { [key: string]: string | number | boolean | null };
  };
  exists(): Promise<[boolean]>;
  download(): Promise<[Buffer]>;
  createReadStream(): AsyncIterable<Buffer>;
  /** What comes in parts is there when the last of them is, or not at all. */
  save(content: Buffer | string | AsyncIterable<Buffer>, options: FileOptions): Promise<void>;
  delete(options?: { ignoreNotFound: boolean }): Promise<unknown>;
  /** A link that opens the file without a sign-in until `expires`. */
  getSignedUrl(options: { action: 'read'; expires: Date }): Promise<[string]>;
}
interface FileOptions {
  contentType: string;
  /** What the phone calls "customMetadata". */
  metadata?: { metadata: { [key: string]: string } };
}
export interface Files {
  file(path: string): StoredFile;
  getFiles(query: { prefix: string }): Promise<[StoredFile[], ...unknown[]]>;
  deleteFiles(query: { prefix: string }): Promise<void>;
}

export interface Message {
  /** Who gets it. "" = the support line. */
  uid: string;
  title: string;
  body: string;
  /** What a tap shows; "" for the support line. */
  hedef: HomeTarget | '';
  /** However often a message of this name is asked for, it goes out once. */
  once?: string;
}
/** The service that carries messages to phones. */
export interface Messages {
  /** Gives the tokens of phones that no longer exist. */
  deliver(tokens: string[], message: Message): Promise<string[]>;
}

/** The documents as they stood when it was opened, whatever is written meanwhile. */
export interface Moment {
  /** A long list, page by page, in no order. */
  pages(list: Query): AsyncIterable<QueryDocumentSnapshot[]>;
  end(): void;
}

export interface Cloud {
  database: Database;
  openMoment(): Moment;
  fieldValues: FieldValues;
  accounts: Accounts;
  files: Files;
  messages: Messages;
  /** For data that comes back as it was: no trigger takes it for something new. */
  writeQuietly(writes: Iterable<Write> | AsyncIterable<Write>): Promise<void>;
  /** "now" of this call, the same for everything it writes. */
  now: Date;
  /** What a deployment sets; the phone holds the same domain. */
  settings: { loginDomain: string; supportPhone: string };
}
