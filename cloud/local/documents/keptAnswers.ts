import type { DatabaseFile } from '#cloud/local/databaseFile';
import type { CommitResult, Micros } from '#cloud/local/documents/types';

/**
 * A phone whose answer was lost sends its batch again. The first answer is kept beside the batch, so that a
 * payment or a stock movement is never booked twice.
 */
export class KeptAnswers {
  readonly #find;
  readonly #keep;
  readonly #remove;
  readonly #removeOld;
  /** Read by the phone. They go with the next commit: until then a repeat would change nothing anyway. */
  readonly #read = new Set<string>();

  constructor(file: DatabaseFile) {
    file.exec(
      'create table if not exists answers (key text primary key, answer text, time integer) without rowid',
    );
    this.#find = file.prepare<[string], string>('select answer from answers where key = ?').pluck();
    this.#keep = file.prepare('insert or replace into answers values (?, ?, ?)');
    this.#remove = file.prepare('delete from answers where key = ?');
    this.#removeOld = file.prepare('delete from answers where time < ?');
  }

  find(key: string): CommitResult | undefined {
    const answer = this.#read.has(key) ? undefined : this.#find.get(key);
    return answer === undefined ? undefined : JSON.parse(answer);
  }

  forget(key: string): void {
    this.#read.add(key);
  }

  /** Within the transaction of the commit. */
  write(key: string | undefined, result: CommitResult): void {
    for (const read of this.#read) this.#remove.run(read);
    if (key !== undefined) this.#keep.run(key, JSON.stringify(result), result.time);
  }

  /** After the transaction has succeeded. */
  written(): void {
    this.#read.clear();
  }

  removeOlder(time: Micros): void {
    this.#removeOld.run(time);
  }
}
