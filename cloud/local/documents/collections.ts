import type { DatabaseFile } from '#cloud/local/databaseFile';
import { Excerpts, type Look, type Part } from '#cloud/local/documents/excerpts';
import { collectionOf, idOf } from '#cloud/local/documents/names';
import type { Change, Micros, StoredDocument } from '#cloud/local/documents/types';

/** Bytes of stored documents; in memory they take about three times as many bytes. */
const mostInMemory = 64_000_000;
/** Of one collection. A longer one is asked where it lies, on the disk. */
const longCollection = 8_000_000;

interface Row {
  path: string;
  fields: string;
  created: Micros;
  updated: Micros;
}
const documentOf = (row: Row): StoredDocument => ({
  path: row.path,
  fields: JSON.parse(row.fields),
  createTime: row.created,
  updateTime: row.updated,
});

interface Loaded {
  documents: Map<string, StoredDocument>;
  size: number;
  /** How many there may be before the collection is measured anew. */
  most: number;
}

/** The documents on the disk, with the short collections that were asked for lately in memory. */
export class Collections {
  readonly #names: Set<string>;
  /** The one used last stands last. */
  readonly #loaded = new Map<string, Loaded>();
  readonly #long = new Set<string>();
  readonly #excerpts;
  readonly #one;
  readonly #all;
  readonly #page;
  readonly #measure;
  readonly #keep;
  readonly #remove;
  readonly #noteDeletion;
  readonly #forgetDeletion;
  readonly #forgetDeletions;
  readonly #changed;
  readonly #renew;

  constructor(
    file: DatabaseFile,
    private readonly longFrom = longCollection,
  ) {
    file.exec(`
      create table if not exists documents (
        path text primary key, collection text not null, fields text not null,
        created integer not null, updated integer not null
      );
      create index if not exists documentsOfCollection on documents (collection, updated);
      create table if not exists deletions (
        path text primary key, collection text not null, time integer not null
      ) without rowid;
      create index if not exists deletionsOfCollection on deletions (collection, time);
    `);
    const names = file
      .prepare('select collection from documents union select collection from deletions')
      .pluck();
    this.#names = new Set(names.all() as string[]);
    this.#excerpts = new Excerpts(file);
    this.#one = file.prepare<[string], Row>('select * from documents where path = ?');
    this.#all = file.prepare<[string], Row>('select * from documents where collection = ?');
    // By the paths themselves: the collection's own index would have to be sorted for each page.
    this.#page = file.prepare<[string, string, string, number], Row>(`
      select * from documents where path > ? and path < ? and +collection = ? order by path limit ?
    `);
    this.#measure = file
      .prepare<[string], number>('select total(octet_length(fields)) from documents where collection = ?')
      .pluck();
    this.#keep = file.prepare(`
      insert into documents (path, collection, fields, created, updated) values (?, ?, ?, ?, ?)
      on conflict (path) do update set fields = excluded.fields, created = excluded.created, updated = excluded.updated
    `);
    this.#remove = file.prepare('delete from documents where path = ?');
    this.#noteDeletion = file.prepare('insert or replace into deletions values (?, ?, ?)');
    this.#forgetDeletion = file.prepare('delete from deletions where path = ?');
    this.#forgetDeletions = file.prepare('delete from deletions where time < ?');
    this.#renew = file.prepare('update documents set updated = ?');
    this.#changed = file
      .prepare<[{ collection: string; since: Micros }], string>(`
        select path from documents where collection = @collection and updated > @since
        union all select path from deletions where collection = @collection and time > @since
      `)
      .pluck();
  }

  get(path: string): StoredDocument | undefined {
    const loaded = this.#loaded.get(collectionOf(path));
    if (loaded) return loaded.documents.get(path);
    const row = this.#one.get(path);
    return row && documentOf(row);
  }

  /** Those behind a path, from the disk. "0" comes right after "/". */
  page(collection: string, after: string, count: number): StoredDocument[] {
    return this.#page.all(after || `${collection}/`, `${collection}0`, collection, count).map(documentOf);
  }

  /** Where a query finds the documents of its result. Of long collections it sees only what it looks at. */
  *search(collection: string, look: Look): Iterable<Part> {
    const loaded = this.#loaded.get(collection) ?? this.#load(collection);
    if (!loaded) {
      yield* this.#excerpts.search(collection, look);
      return;
    }
    this.#loaded.delete(collection);
    this.#loaded.set(collection, loaded);
    yield { documents: loaded.documents.values() };
  }

  /** All collections with this id below a parent. */
  named(id: string, parent: string): string[] {
    const start = parent && `${parent}/`;
    return [...this.#names].filter((name) => idOf(name) === id && name.startsWith(start));
  }

  /** Those right below a document. */
  below(path: string): string[] {
    return [...this.#names].filter((name) => name === `${path}/${idOf(name)}`);
  }

  /** Paths of what changed or went after a time. */
  changedSince(collection: string, since: Micros): string[] {
    return this.#changed.all({ collection, since });
  }

  /** Within the transaction; the memory follows when that has succeeded. */
  write({ path, before, after }: Change, time: Micros): void {
    const collection = collectionOf(path);
    if (after) {
      this.#keep.run(path, collection, JSON.stringify(after.fields), after.createTime, after.updateTime);
      if (!before) this.#forgetDeletion.run(path);
    } else {
      this.#remove.run(path);
      this.#noteDeletion.run(path, collection, time);
    }
  }

  written({ path, after }: Change): void {
    const collection = collectionOf(path);
    this.#names.add(collection);
    const loaded = this.#loaded.get(collection);
    if (after) loaded?.documents.set(path, after);
    else loaded?.documents.delete(path);
    if (loaded && loaded.documents.size > loaded.most) this.#loaded.delete(collection);
  }

  forgetDeletionsBefore(time: Micros): void {
    this.#forgetDeletions.run(time);
  }

  /** Within a transaction, too: gives every document a new version. */
  renew(time: Micros): void {
    this.#renew.run(time);
  }

  forgetLoaded(): void {
    this.#loaded.clear();
  }

  #load(collection: string): Loaded | undefined {
    if (this.#long.has(collection)) return undefined;
    const size = this.#measure.get(collection) ?? 0;
    if (size > this.longFrom) {
      this.#long.add(collection);
      return undefined;
    }
    let together = size;
    for (const loaded of this.#loaded.values()) together += loaded.size;
    for (const [name, oldest] of this.#loaded) {
      if (together <= mostInMemory) break;
      this.#loaded.delete(name);
      together -= oldest.size;
    }
    const documents = new Map<string, StoredDocument>();
    for (const row of this.#all.iterate(collection)) documents.set(row.path, documentOf(row));
    const loaded = { documents, size, most: documents.size * 2 + 1000 };
    this.#loaded.set(collection, loaded);
    return loaded;
  }
}
