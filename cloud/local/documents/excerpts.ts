import type { DatabaseFile } from '#cloud/local/databaseFile';
import { putField } from '#cloud/local/documents/fields';
import { parseFieldPath } from '#cloud/local/documents/names';
import type { StoredDocument, WireFields, WireValue } from '#cloud/local/documents/types';

/** As much of a document as a query looks at. */
export type Excerpt = Pick<StoredDocument, 'path' | 'fields'>;

/** Some of the documents among which a query looks for its result. */
export interface Part {
  documents: Iterable<Excerpt>;
  /** By the first field of the query's order: when one stands too far back, so do all that follow it. */
  isInOrder?: boolean;
}

/**
 * What the database file can know of a query. SQLite compares values in another way, so it only narrows down where the
 * query looks, and never decides.
 */
export interface Look {
  /** All that the query reads, as it names them. Those that narrow it down stand first. */
  fields: string[];
  narrowings: Narrowing[];
  /** Set when the first few by this field may do. */
  order: { field: string; isDescending: boolean } | undefined;
}
export interface Narrowing {
  field: string;
  comparison: 'in' | 'not in' | '>=' | '<=';
  values: WireValue[];
}

/** Each costs every change a little. A business of many years has some 60. */
const mostIndexes = 300;
/** Times come last among the kinds of value, in the order of their names. */
const firstTime = '{"t';

/**
 * Finds documents in collections that are too long for the memory. An index holds the fields that a query looks at, so
 * that the documents themselves, fifty times as long, are only read when they belong to the result.
 */
export class Excerpts {
  readonly #file: DatabaseFile;
  /** The one used last stands last. */
  readonly #indexes: Set<string>;

  constructor(file: DatabaseFile) {
    this.#file = file;
    const names = file.prepare("select name from sqlite_master where type = 'index' and name glob '* by *'");
    this.#indexes = new Set(names.pluck().all() as string[]);
  }

  *search(collection: string, { fields, narrowings, order }: Look): Iterable<Part> {
    const paths = fields.map(parseFieldPath);
    const columns = new Map(fields.map((field, i) => [field, columnOf(paths[i]!)]));
    const source = `documents ${this.#indexOn(collection, columns)} where collection = ${quoted(collection)}`;
    const select = ['select path', ...columns.values()].join();
    const conditions = narrowings.map(
      ({ field, comparison, values }) =>
        ` and ${columns.get(field)} ${comparison} (${values.map(() => '?').join()})`,
    );
    const bound = narrowings.flatMap(({ values }) => values.map((value) => JSON.stringify(value)));
    const excerptsOf = (rest = '') =>
      this.#read(`${select} from ${source}${conditions.join('')}${rest}`, bound, paths);
    if (!order) {
      yield { documents: excerptsOf() };
      return;
    }
    const column = columns.get(order.field);
    yield { documents: excerptsOf(` and ${column} < '${firstTime}'`) };
    const direction = order.isDescending ? 'desc' : 'asc';
    yield {
      documents: excerptsOf(` and ${column} >= '${firstTime}' order by ${column} ${direction}`),
      isInOrder: true,
    };
  }

  *#read(question: string, bound: string[], paths: string[][]): Iterable<Excerpt> {
    const rows = this.#file
      .prepare<string[], (string | null)[]>(question)
      .raw()
      .iterate(...bound);
    for (const [path, ...values] of rows) {
      const fields: WireFields = {};
      for (const [i, value] of values.entries()) {
        if (value !== null) putField(fields, paths[i]!, JSON.parse(value));
      }
      yield { path: path!, fields };
    }
  }

  /** Made when a query of this kind comes for the first time; from then on SQLite keeps it. */
  #indexOn(collection: string, columns: Map<string, string>): string {
    const name = `${collection} by ${[...columns.keys()]}`;
    const on = `documents (${[...columns.values(), 'path']})`;
    try {
      this.#file.exec(
        `create index if not exists ${quoted(name, '"')} on ${on} where collection = ${quoted(collection)}`,
      );
    } catch {
      // The disk is full. Whoever only reads goes on, if slowly.
      return '';
    }
    this.#indexes.delete(name);
    this.#indexes.add(name);
    if (this.#indexes.size > mostIndexes) {
      const [oldest] = this.#indexes;
      this.#indexes.delete(oldest!);
      this.#file.exec(`drop index if exists ${quoted(oldest!, '"')}`);
    }
    return `indexed by ${quoted(name, '"')}`;
  }
}

/** SQLite keeps the fields as JSON: a field's value there. */
const columnOf = (path: string[]) =>
  `(fields -> ${quoted(`$.${path.map((name) => JSON.stringify(name)).join('.mapValue.fields.')}`)})`;

const quoted = (text: string, mark = "'") => mark + text.replaceAll(mark, mark + mark) + mark;
