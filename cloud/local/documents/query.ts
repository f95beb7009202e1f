/*
 * Checks a structured query once and then answers it over excerpts of documents. The constructor
 * of `PreparedQuery` turns filter, order, cursors and limit into functions and values, and `look`
 * describes which fields and narrowings matter to whoever searches. The rest depends on a
 * document's place: the values it is ordered by, or `undefined` when it isn't in the result.
 * Matching, answering and listing members ask for that place, and sorting compares two of them.
 * Counts and sums are worked out separately, from documents that were already selected.
 */
import { compareValues, isNumber, numberOf } from '#cloud/local/documents/compareValues';
import type { Excerpt, Look, Part } from '#cloud/local/documents/excerpts';
import { fieldAt, putField } from '#cloud/local/documents/fields';
import {
  conditionsOf,
  fieldReader,
  isInequality,
  narrowingsOf,
  predicateOf,
  queryValue,
  type ValueOf,
} from '#cloud/local/documents/filters';
import {
  checkDocumentPath,
  checkId,
  collectionOf,
  idOf,
  listUpTo,
  parseFieldPath,
  refuse,
} from '#cloud/local/documents/names';
import type {
  Aggregation,
  Cursor,
  QueryTarget,
  StructuredQuery,
  WireValue,
} from '#cloud/local/documents/types';
import { doubleContent } from '#cloud/local/documents/values';
import { limits } from '#cloud/local/limits';

interface Order {
  fieldPath: string;
  /**
   * Multiplied with the result of a comparison, so that -1 turns it round for a descending field.
   */
  sign: 1 | -1;
}

/**
 * The full order of a result: what the query names, then fields with an inequality, then the name, so that two
 * documents never share a place.
 */
export function ordersOf({ orderBy = [], where }: StructuredQuery): Order[] {
  if (!Array.isArray(orderBy)) refuse('The order must be a list.');
  const orders = orderBy.map(({ field, direction }): Order => {
    return { fieldPath: field?.fieldPath, sign: direction === 'DESCENDING' ? -1 : 1 };
  });
  // Added fields follow the direction of the last one named, or ascend when there is none. Falling
  // `n` therefore makes ties fall by name as well.
  const sign = orders.at(-1)?.sign ?? 1;
  const unequal = conditionsOf(where)
    .filter(isInequality)
    .map(({ field }) => field.fieldPath);
  // Sorted, so that the sequence in which conditions were written doesn't matter. `n > 0` without
  // an order gives `n`, then `__name__`; a field that is already ordered isn't added again.
  for (const fieldPath of [...unequal.sort(), '__name__']) {
    if (!orders.some((order) => order.fieldPath === fieldPath)) orders.push({ fieldPath, sign });
  }
  // "__name__" is unique: nothing after it matters.
  return orders.slice(0, orders.findIndex(({ fieldPath }) => fieldPath === '__name__') + 1);
}

/** A query made ready: checked once, then asked for each document. */
export class PreparedQuery {
  /** The collection's path, or its id alone when the query looks everywhere below the parent. */
  readonly collection: string;
  readonly everywhere: boolean;
  readonly look: Look;
  readonly limit: number;
  /**
   * Empty, or ending with a slash, so that `users/a` doesn't cover `users/ab` too.
   */
  readonly #parent: string;
  readonly #fields: string[][];
  readonly #fits: (document: Excerpt) => boolean;
  /**
   * Runs parallel to the values of a place: index i of one belongs to index i of the other.
   */
  readonly #orders: { read: ValueOf; sign: 1 | -1 }[];
  readonly #start: Position | undefined;
  readonly #end: Position | undefined;
  readonly #offset: number;

  constructor({ parent, query }: QueryTarget) {
    const orderBy = query?.orderBy ?? [];
    // One limit covers conditions and orders together, and it is checked before the predicate is
    // built from them.
    listUpTo(limits.conditions, 'filters and orders', [...conditionsOf(query?.where), ...orderBy]);
    const source =
      query?.from?.length === 1 ? query.from[0]! : refuse('A query reads exactly one collection.');
    const id = checkId(source.collectionId);
    this.#parent = parent && `${checkDocumentPath(parent)}/`;
    this.everywhere = source.allDescendants === true;
    // For the parent `users/a` and the id `x` this is `users/a/x`, or just `x` when looking
    // everywhere.
    this.collection = this.everywhere ? id : this.#parent + id;
    this.#fits = query.where ? predicateOf(query.where) : () => true;
    const orders = ordersOf(query);
    this.#orders = orders.map(({ fieldPath, sign }) => ({ read: fieldReader(fieldPath), sign }));
    // Cursors are read against the full order, so they may also give a value for the name that was
    // added to it.
    this.#start = positionOf(query.startAt, orders);
    this.#end = positionOf(query.endAt, orders);
    this.#offset = countOf(query.offset ?? 0);
    // The limit comes as a bare number or wrapped in an object with a `value`.
    const limit = typeof query.limit === 'object' ? query.limit?.value : query.limit;
    this.limit = limit === undefined ? Number.POSITIVE_INFINITY : countOf(limit);
    this.look = lookOf(query, orders, this.limit);
    this.#fields = this.look.fields.map(parseFieldPath);
  }

  /** Whether a document belongs to the result, the limit left aside. */
  matches(document: Excerpt): boolean {
    const collection = collectionOf(document.path);
    const isInside = this.everywhere
      ? idOf(collection) === this.collection && collection.startsWith(this.#parent)
      : collection === this.collection;
    return isInside && this.#placeOf(document) !== undefined;
  }

  /** Enough for `answer`, and nothing else. */
  excerptOf({ path, fields }: Excerpt): Excerpt {
    const excerpt: Excerpt = { path, fields: {} };
    // The name isn't among these fields, as the path already carries it.
    for (const field of this.#fields) putField(excerpt.fields, field, fieldAt(fields, field));
    return excerpt;
  }

  /** The result among these documents. */
  answer(parts: Iterable<Part>): Excerpt[] {
    let found: { document: Excerpt; place: WireValue[] }[] = [];
    // Infinite without a limit: the cut below is then never reached, and everything is sorted once
    // at the end.
    const most = this.#offset + this.limit;
    const inOrder = () => found.sort((a, b) => this.#compare(a.place, b.place));
    // The last place kept by the latest cut, undefined before the first. A document behind it
    // can't reach the result any more.
    let last: WireValue[] | undefined;
    for (const { documents, isInOrder } of parts) {
      for (const document of documents) {
        const place = this.#placeOf(document);
        if (!place) continue;
        if (last && this.#compare(place, last) > 0) {
          // Once the first value alone lies behind that of `last`, so does the rest of a part in
          // order. With an equal first value a later document may still win by the next field, so
          // the loop goes on.
          if (isInOrder && this.#compare(place, last.slice(0, 1)) > 0) break;
          continue;
        }
        found.push({ document, place });
        // The newest few of a long collection are asked for all the time: the rest needs no order.
        if (found.length <= 2 * most + 100) continue;
        // With offset 0 and limit 1 the 103rd document held brings the list back to one. Waiting
        // for so many saves a sort per document.
        found = inOrder().slice(0, most);
        last = found.at(-1)?.place;
      }
    }
    // Sorted again, as documents may have come in since the last cut. The offset comes off here
    // and not earlier, because each cut must keep the skipped ones too.
    return inOrder()
      .slice(this.#offset, most)
      .map(({ document }) => document);
  }

  /** What is found, to be counted or summed: there the order only matters behind a limit. */
  *members(parts: Iterable<Part>): Iterable<Excerpt> {
    if (this.#offset > 0 || this.limit < Number.POSITIVE_INFINITY) yield* this.answer(parts);
    else
      for (const { documents } of parts)
        for (const document of documents) if (this.#placeOf(document)) yield document;
  }

  /** What the document is ordered by; `undefined` when it isn't in the result. */
  #placeOf(document: Excerpt): WireValue[] | undefined {
    if (!this.#fits(document)) return undefined;
    const place: WireValue[] = [];
    for (const { read } of this.#orders) {
      const value = read(document);
      if (value === undefined) return undefined;
      place.push(value);
    }
    // The comparison includes the direction, so a negative difference means earlier in the result,
    // also when descending. On an equal place `before` keeps the document at the start but drops
    // it at the end.
    if (this.#start) {
      const difference = this.#compare(place, this.#start.values);
      if (difference < 0 || (difference === 0 && !this.#start.before)) return undefined;
    }
    if (this.#end) {
      const difference = this.#compare(place, this.#end.values);
      if (difference > 0 || (difference === 0 && this.#end.before)) return undefined;
    }
    return place;
  }

  /** A position may name only the first of the ordered fields. */
  #compare(a: WireValue[], b: WireValue[]): number {
    // `b` sets the length, so a cursor must be the second argument: a cursor of 2 equals every
    // place that begins with 2.
    for (let i = 0; i < b.length; i++) {
      const difference = compareValues(a[i]!, b[i]!);
      if (difference !== 0) return difference * this.#orders[i]!.sign;
    }
    return 0;
  }
}

function lookOf({ where }: StructuredQuery, orders: Order[], limit: number): Look {
  const narrowings = narrowingsOf(where);
  const exact = narrowings.flatMap(({ field, comparison }) => (comparison === 'in' ? field : []));
  const first = orders[0]!;
  // Covers all conditions and orders, so that an excerpt holds what `#placeOf` reads.
  const read = [...conditionsOf(where).map(({ field }) => field), ...orders].map(
    ({ fieldPath }) => fieldPath,
  );
  // An order is asked for only where a limit can end the search early, and not for the name or a
  // field already narrowed by `in`.
  const mayStop =
    limit < Number.POSITIVE_INFINITY && first.fieldPath !== '__name__' && !exact.includes(first.fieldPath);
  return {
    fields: [...new Set([...exact, first.fieldPath, ...read])].filter((field) => field !== '__name__'),
    narrowings,
    order: mayStop ? { field: first.fieldPath, isDescending: first.sign < 0 } : undefined,
  };
}

type Position = Required<Cursor>;

function positionOf(cursor: Cursor | undefined, orders: Order[]): Position | undefined {
  if (!cursor) return undefined;
  const values = cursor.values ?? [];
  if (!Array.isArray(values) || values.length > orders.length)
    refuse('A position has more values than the order.');
  // Without `before`, a start passes over the places equal to it and an end includes them.
  return {
    values: values.map((value, i) => queryValue(orders[i]!.fieldPath, value)),
    before: cursor.before ?? false,
  };
}

/**
 * Numeric text passes as well: "5" gives 5, while -1, 1.5 and Infinity are refused.
 */
const countOf = (count: unknown): number =>
  Number.isInteger(Number(count)) && Number(count) >= 0 ? Number(count) : refuse('Not a possible limit.');

/** Counts and sums over the members of a query. */
export function aggregated(
  documents: Iterable<Excerpt>,
  aggregations: Aggregation[],
): { [alias: string]: WireValue } {
  if (!Array.isArray(aggregations) || aggregations.length === 0) refuse('Nothing to count or sum.');
  const fields = aggregations.map(({ sum, avg }) => (sum ?? avg)?.field.fieldPath);
  // A count keeps an undefined entry here, so that readers and aggregations share their indexes.
  const readers = fields.map((fieldPath) => (fieldPath === undefined ? undefined : fieldReader(fieldPath)));
  // As on the hosted cloud, a document without one of the summed fields isn't even counted.
  const whole = [...documents].filter((document) =>
    readers.every((read) => !read || read(document) !== undefined),
  );
  return Object.fromEntries(
    aggregations.map(({ alias, count, avg }, i) => {
      const read = readers[i];
      if (!read)
        return [
          alias,
          { integerValue: String(Math.min(whole.length, Number(count?.upTo?.value ?? Infinity))) },
        ];
      // The value exists, since `whole` holds just the documents with every summed field. One that
      // is no number is left out here, though its document is counted.
      const numbers = whole.map((document) => read(document)!).filter(isNumber);
      return [alias, avg ? average(numbers) : total(numbers)];
    }),
  );
}

type Numbers = Parameters<typeof numberOf>[0][];

const sumOf = (numbers: Numbers) => numbers.reduce((sum, number) => sum + numberOf(number), 0);

/**
 * Divides by how many numbers there are, not documents: 2 and a text average to 2.
 */
const average = (numbers: Numbers): WireValue =>
  numbers.length === 0
    ? { nullValue: null }
    : { doubleValue: doubleContent(sumOf(numbers) / numbers.length) };

/**
 * 1 and 2 give a whole 3, no numbers a whole 0. One decimal, or a sum beyond 2^53 - 1, makes it a
 * double.
 */
function total(numbers: Numbers): WireValue {
  const sum = sumOf(numbers);
  const isWhole = numbers.every((number) => 'integerValue' in number) && Number.isSafeInteger(sum);
  return isWhole ? { integerValue: String(sum) } : { doubleValue: doubleContent(sum) };
}
