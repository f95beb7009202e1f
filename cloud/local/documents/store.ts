import type { DatabaseFile } from '#cloud/local/databaseFile';
import { applyWrites, requestTime } from '#cloud/local/documents/applyWrites';
import { Collections } from '#cloud/local/documents/collections';
import type { Part } from '#cloud/local/documents/excerpts';
import { requireIndex } from '#cloud/local/documents/indexes';
import { KeptAnswers } from '#cloud/local/documents/keptAnswers';
import { readInput, refuse } from '#cloud/local/documents/names';
import { aggregated, PreparedQuery } from '#cloud/local/documents/query';
import type {
  Aggregation,
  Commit,
  CommitOptions,
  CommitResult,
  DocumentStore,
  Micros,
  QueryTarget,
  StoredDocument,
  WireValue,
  WireWrite,
} from '#cloud/local/documents/types';
import { StatusError } from '#cloud/local/status';

const day = 24 * 3600 * 1_000_000;
/** Phones that were away for longer get their lists anew. */
const deletionsKept = 30 * day;

/** `longFrom`: bytes from which on a collection stays on the disk. */
export const openDocumentStore = (file: DatabaseFile, longFrom?: number): DocumentStore =>
  new Store(file, longFrom);

class Store implements DocumentStore {
  time: Micros;
  /** Deletions before this moment are no longer known. */
  #deletionsSince: Micros;
  #tidied = 0;
  readonly #file: DatabaseFile;
  readonly #collections: Collections;
  readonly #answers: KeptAnswers;
  readonly #saveClock;
  readonly #isWithinPause;
  readonly #prepared = new WeakMap<QueryTarget, PreparedQuery>();
  readonly #within = new Set<(commit: Commit) => void>();
  readonly #after = new Set<(commit: Commit) => void>();
  readonly #untold: Commit[] = [];

  constructor(file: DatabaseFile, longFrom: number | undefined) {
    this.#file = file;
    this.#collections = new Collections(file, longFrom);
    this.#answers = new KeptAnswers(file);
    file.exec(`
      create table if not exists clock (time integer not null, deletionsSince integer not null);
      insert into clock select ${now()}, ${now()} where not exists (select 1 from clock);
      create table if not exists pauses (stopped integer not null, started integer not null);
    `);
    const clock = file.prepare('select * from clock').get() as { time: Micros; deletionsSince: Micros };
    this.#deletionsSince = clock.deletionsSince;
    this.#saveClock = file.prepare('update clock set time = ?, deletionsSince = ?');
    this.#isWithinPause = file.prepare<[Micros, Micros], 1>(
      'select 1 from pauses where stopped < ? and started > ?',
    );
    this.time = Math.max(now(), clock.time + 1);
    this.#transaction(() => {
      file.prepare('insert into pauses values (?, ?)').run(clock.time, this.time);
      this.#saveClock.run(this.time, this.#deletionsSince);
    });
  }

  get(path: string): StoredDocument | undefined {
    return this.#collections.get(path);
  }

  query(target: QueryTarget): StoredDocument[] {
    const query = this.#prepare(target);
    requireIndex(target.query);
    const found = query.answer(this.#search(query, target.parent));
    return found.map(({ path }) => this.get(path)!);
  }

  collectionsBelow(path: string): string[] {
    return this.#collections.below(path);
  }

  aggregate(target: QueryTarget, aggregations: Aggregation[]): { [alias: string]: WireValue } {
    const query = this.#prepare(target);
    return readInput(() => {
      requireIndex(target.query, aggregations);
      const summed = aggregations.flatMap(({ sum, avg }) => (sum ?? avg)?.field.fieldPath ?? []);
      return aggregated(query.members(this.#search(query, target.parent, summed)), aggregations);
    });
  }

  matches(target: QueryTarget, document: StoredDocument): boolean {
    return this.#prepare(target).matches(document);
  }

  commit(
    writes: WireWrite[],
    { by = '', check, repeatKey, keepsNoAnswer, again, quiet }: CommitOptions = {},
  ): CommitResult {
    if (!Array.isArray(writes)) refuse('The writes must be a list.');
    const answer = repeatKey === undefined || again ? undefined : this.#answers.find(repeatKey);
    if (answer) return answer;

    const time = Math.max(now(), this.time + 1);
    const tidies = time - this.#tidied > day;
    const deletionsSince = tidies
      ? Math.max(this.#deletionsSince, time - deletionsKept)
      : this.#deletionsSince;
    const { commit, result } = this.#transaction(() => {
      const { changes, results } = applyWrites(writes, (path) => this.get(path), time);
      check?.(changes, writes, requestTime(time));
      // Else everybody waits for the disk while a stranger sends such batches.
      if (changes.length === 0 && keepsNoAnswer) return { result: { time: this.time, results } };
      const commit: Commit = { time, changes, by, quiet };
      const result: CommitResult = { time, results };
      for (const change of changes) this.#collections.write(change, time);
      this.#answers.write(keepsNoAnswer ? undefined : repeatKey, result);
      if (tidies) {
        this.#collections.forgetDeletionsBefore(deletionsSince);
        this.#answers.removeOlder(time - deletionsKept);
      }
      this.#saveClock.run(time, deletionsSince);
      for (const listener of this.#within) listener(commit);
      return { commit, result };
    });

    if (!commit) return result;
    this.time = time;
    this.#deletionsSince = deletionsSince;
    if (tidies) this.#tidied = time;
    for (const change of commit.changes) this.#collections.written(change);
    this.#answers.written();
    this.#tell(commit);
    return result;
  }

  takeOver(pieces: Iterable<WireWrite[]>): void {
    const since = this.time;
    const time = Math.max(now(), since + 1);
    this.#collections.forgetLoaded();
    this.#transaction(() => {
      for (const writes of pieces) {
        const { changes } = applyWrites(writes, (path) => this.get(path), time);
        for (const change of changes) {
          this.#collections.write(change, time);
          this.#collections.written(change);
        }
        for (const listener of this.#within) listener({ time, changes, by: '', quiet: true });
      }
      this.#saveClock.run(time, this.#deletionsSince);
    });
    this.time = time;
    this.#tell({ time, changes: [], by: '', since });
  }

  page(collection: string, after: string, count: number): StoredDocument[] {
    return this.#collections.page(collection, after, count);
  }

  forgetRepeat(repeatKey: string): void {
    this.#answers.forget(repeatKey);
  }

  changedSince(target: QueryTarget, since: Micros): string[] | undefined {
    if (since < this.#deletionsSince) return undefined;
    return this.#collectionsOf(this.#prepare(target), target.parent).flatMap((collection) =>
      this.#collections.changedSince(collection, since),
    );
  }

  recognise(copyOf: Micros): void {
    if (!this.#isWithinPause.get(copyOf, copyOf)) return;
    const time = Math.max(now(), this.time + 1);
    this.#transaction(() => {
      this.#collections.renew(time);
      this.#file.exec('delete from pauses');
      this.#saveClock.run(time, time);
    });
    this.#collections.forgetLoaded();
    this.time = time;
    this.#deletionsSince = time;
    console.warn(
      'A phone has seen entries that are not here: a backup was restored. Now all phones follow it.',
    );
  }

  withinCommit(listener: (commit: Commit) => void): () => void {
    this.#within.add(listener);
    return () => this.#within.delete(listener);
  }

  onCommit(listener: (commit: Commit) => void): () => void {
    this.#after.add(listener);
    return () => this.#after.delete(listener);
  }

  #prepare(target: QueryTarget): PreparedQuery {
    const known = this.#prepared.get(target);
    if (known) return known;
    const prepared = readInput(() => new PreparedQuery(target));
    this.#prepared.set(target, prepared);
    return prepared;
  }

  #collectionsOf(query: PreparedQuery, parent: string): string[] {
    return query.everywhere ? this.#collections.named(query.collection, parent) : [query.collection];
  }

  *#search(query: PreparedQuery, parent: string, more: string[] = []): Iterable<Part> {
    const look = { ...query.look, fields: [...new Set([...query.look.fields, ...more])] };
    for (const collection of this.#collectionsOf(query, parent))
      yield* this.#collections.search(collection, look);
  }

  #transaction<T>(run: () => T): T {
    if (this.#file.inTransaction) throw new Error('A commit can not begin inside another transaction.');
    try {
      return this.#file.transaction(run).immediate();
    } catch (error) {
      const { code, message } = error as { code?: unknown; message?: string };
      if (code === 'SQLITE_FULL') {
        throw new StatusError(
          'RESOURCE_EXHAUSTED',
          'The disk of the server is full. Nothing of this was kept.',
        );
      }
      if (String(code).startsWith('SQLITE_')) {
        throw new StatusError('UNAVAILABLE', `The server can't write its database file: ${message}`);
      }
      throw error;
    }
  }

  /** What a listener commits itself is told after the commit that it is hearing of. */
  #tell(commit: Commit): void {
    this.#untold.push(commit);
    if (this.#untold.length > 1) return;
    for (let next = this.#untold[0]; next; next = this.#untold[0]) {
      for (const listener of this.#after) {
        try {
          listener(next);
        } catch (error) {
          // The commit stands: whoever wrote must not hear of a failure.
          console.error('A listener failed after a commit', error);
        }
      }
      this.#untold.shift();
    }
  }
}

const now = (): Micros => Date.now() * 1000;
