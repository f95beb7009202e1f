/*
 * Runs prepared queries over small sets of documents and compares the ids they return, in order,
 * with lists written by hand. The filter, order and refusal cases go through `ask`, which answers
 * from one array in memory, checks every answered document against `matches`, and repeats the
 * query over parts read from a database. The helpers build values, filters and documents in wire
 * form, so that a table row is little more than a query and its expected ids. Collection
 * membership and sums are checked directly, without `ask`.
 */
import Database from 'better-sqlite3';
import { describe, expect, it } from 'vitest';
import { Collections } from '#cloud/local/documents/collections';
import { collectionOf } from '#cloud/local/documents/names';
import { aggregated, PreparedQuery } from '#cloud/local/documents/query';
import type {
  Filter,
  StoredDocument,
  StructuredQuery,
  WireFields,
  WireValue,
} from '#cloud/local/documents/types';

const int = (value: number): WireValue => ({ integerValue: String(value) });
const double = (doubleValue: number | 'NaN'): WireValue => ({ doubleValue });
const text = (stringValue: string): WireValue => ({ stringValue });
const list = (...values: WireValue[]): WireValue => ({ arrayValue: { values } });
/**
 * The first 19 characters end with the seconds, so `time(2)` becomes 1970-01-01T00:00:02.000000Z,
 * with the six decimals written by hand.
 */
const time = (second: number): WireValue => ({
  timestampValue: `${new Date(second * 1000).toISOString().slice(0, 19)}.000000Z`,
});
const nothing: WireValue = { nullValue: null };
const named = (path: string): WireValue => ({
  referenceValue: `projects/p/databases/(default)/documents/${path}`,
});

/**
 * Both times are the same for all documents, as no filter or order here reads them.
 */
const stored = (path: string, fields: WireFields): StoredDocument => ({
  path,
  fields,
  createTime: 1,
  updateTime: 1,
});
const field = (fieldPath: string) => ({ field: { fieldPath } });
/**
 * `op` is a plain string, so that the refusal cases can also name an operator that doesn't exist;
 * the cast gets it past the type check.
 */
const where = (fieldPath: string, op: string, value: WireValue) =>
  ({ fieldFilter: { ...field(fieldPath), op, value } }) as Filter;
const unary = (fieldPath: string, op: string) => ({ unaryFilter: { ...field(fieldPath), op } }) as Filter;
const both = (op: 'AND' | 'OR', ...filters: Filter[]): Filter => ({ compositeFilter: { op, filters } });

/**
 * The spread comes after `from`, so a query that brings its own `from` replaces the collection
 * `x`. The ids are joined with spaces, and no result gives an empty string.
 */
function ask(documents: StoredDocument[], query: StructuredQuery, parent = ''): string {
  const prepared = new PreparedQuery({ parent, query: { from: [{ collectionId: 'x' }], ...query } });
  const answer = prepared.answer([{ documents }]);
  // This tests one direction: what was answered must match. That nothing is left out shows in the
  // expected lists.
  for (const document of answer) expect(prepared.matches(document)).toBe(true);
  // For arrays `toMatchObject` demands the same length and order, so memory and database must
  // agree on the whole result.
  expect(prepared.answer(partsOnDisk(documents, prepared))).toMatchObject(
    answer.map(({ path }) => ({ path })),
  );
  return answer.map(({ path }) => path.slice(path.lastIndexOf('/') + 1)).join(' ');
}

/** Where the database file finds them, when they are too many for the memory. */
function partsOnDisk(documents: StoredDocument[], { look }: PreparedQuery) {
  const onDisk = new Collections(new Database(':memory:'), -1);
  // `before` is undefined because each document is new to this empty database.
  for (const after of documents) onDisk.write({ path: after.path, before: undefined, after }, 1);
  // Documents can share a collection. The set keeps it from being searched twice, which would
  // double its documents in the answer.
  const places = new Set(documents.map(({ path }) => collectionOf(path)));
  return [...places].flatMap((collection) => [...onDisk.search(collection, look)]);
}

describe('filters', () => {
  // The documents differ in the type or size of `n`, and `none` lacks it. The map in `one` has a
  // field with a dot in its name, which a path reaches with back-quotes.
  const documents = Object.entries<WireFields>({
    none: { other: int(1) },
    null: { n: nothing },
    nan: { n: double('NaN') },
    one: { n: int(1), m: { mapValue: { fields: { 'a.b': int(1) } } } },
    oneAndHalf: { n: double(1.5) },
    two: { n: double(2) },
    time: { n: time(2) },
    text: { n: text('2') },
    list: { n: list(int(1), text('a')) },
  }).map(([id, fields]) => stored(`x/${id}`, fields));

  // The expected ids show the order too. Equality and `IN` leave it to the name, so 2 and "2" give
  // `text two`; inequalities, `NOT_IN` and the negated tests sort by `n` first. A range keeps to
  // the type of its operand, NaN counts as the smallest number, and negative filters pass over
  // null and a missing field. `toString` must find nothing, although plain objects inherit a
  // property of that name.
  it.each<[Filter, string]>([
    [where('n', 'EQUAL', int(2)), 'two'],
    [where('n', 'EQUAL', text('2')), 'text'],
    [where('n', 'EQUAL', nothing), 'null'],
    [where('m.`a.b`', 'EQUAL', int(1)), 'one'],
    [where('toString', 'NOT_EQUAL', int(1)), ''],
    [where('n', 'NOT_EQUAL', int(2)), 'nan one oneAndHalf time text list'],
    [where('n', 'LESS_THAN', int(2)), 'nan one oneAndHalf'],
    [where('n', 'LESS_THAN_OR_EQUAL', int(2)), 'nan one oneAndHalf two'],
    [where('n', 'GREATER_THAN', int(1)), 'oneAndHalf two'],
    [where('n', 'GREATER_THAN_OR_EQUAL', text('')), 'text'],
    [where('n', 'GREATER_THAN', time(1)), 'time'],
    [where('n', 'GREATER_THAN', time(2)), ''],
    [where('n', 'LESS_THAN_OR_EQUAL', time(2)), 'time'],
    [where('n', 'IN', list(int(2), text('2'), text('3'))), 'text two'],
    [where('n', 'NOT_IN', list(int(2), text('2'))), 'nan one oneAndHalf time list'],
    [where('n', 'NOT_IN', list(int(2), nothing)), ''],
    [where('n', 'ARRAY_CONTAINS', text('a')), 'list'],
    [where('n', 'ARRAY_CONTAINS_ANY', list(text('b'), double(1))), 'list'],
    [unary('n', 'IS_NULL'), 'null'],
    [unary('n', 'IS_NAN'), 'nan'],
    [unary('n', 'IS_NOT_NULL'), 'nan one oneAndHalf two time text list'],
    [unary('n', 'IS_NOT_NAN'), 'one oneAndHalf two time text list'],
    [both('AND', where('n', 'GREATER_THAN', int(1)), where('n', 'LESS_THAN', int(2))), 'oneAndHalf'],
    [both('OR', where('n', 'EQUAL', int(1)), where('n', 'EQUAL', text('2'))), 'one text'],
    [where('__name__', 'GREATER_THAN', named('x/text')), 'time two'],
    [where('__name__', 'IN', list(named('x/two'), named('x/one'))), 'one two'],
  ])('%j', (filter, expected) => expect(ask(documents, { where: filter })).toBe(expected));
});

describe('orders', () => {
  it('sorts all types as the hosted cloud does', () => {
    // Listed in the expected ascending order, with neighbours that a simpler comparison would
    // confuse. 2^53 and 2^53 + 1 are equal as doubles. By UTF-16 units the emoji would come before
    // `ﬁ`, as 0xD83D is below 0xFB01. As plain text `a!/b` would come before `a/b`, since `!` is
    // below `/`, so names have to be compared segment by segment.
    const values: WireValue[] = [
      nothing,
      { booleanValue: false },
      { booleanValue: true },
      double('NaN'),
      { doubleValue: '-Infinity' },
      int(-5),
      double(0.5),
      int(1),
      { integerValue: '9007199254740992' },
      { integerValue: '9007199254740993' },
      { timestampValue: '2026-01-01T00:00:00.000001Z' },
      { timestampValue: '2026-01-01T00:00:00.000002Z' },
      text(''),
      text('Z'),
      text('a'),
      text('aa'),
      text('ş'),
      text('ﬁ'),
      text('😀'),
      { bytesValue: 'AQ==' },
      { bytesValue: '/w==' },
      named('a/b'),
      named('a!/b'),
      { geoPointValue: { latitude: 1, longitude: 5 } },
      { geoPointValue: { latitude: 2, longitude: 0 } },
      list(),
      list(int(1), int(2)),
      list(int(2)),
      { mapValue: { fields: {} } },
      { mapValue: { fields: { a: int(1), b: int(1) } } },
      { mapValue: { fields: { a: int(2) } } },
      { mapValue: { fields: { b: int(0) } } },
    ];
    // Starting at 100 gives every id three digits, so that names sort as their numbers do.
    const documents = values.map((n, i) => stored(`x/${100 + i}`, { n }));
    const inOrder = documents.map((_, i) => String(100 + i));
    const orderBy = [{ ...field('n'), direction: 'ASCENDING' as const }];
    // Looks at the last digit alone, high ones first, so that values next to each other in the
    // expected order start far apart.
    const shuffled = documents.toSorted((a, b) => (a.path.at(-1)! < b.path.at(-1)! ? 1 : -1));
    expect(ask(shuffled, { orderBy })).toBe(inOrder.join(' '));
    expect(ask(shuffled, { orderBy: [{ ...orderBy[0]!, direction: 'DESCENDING' }] })).toBe(
      inOrder.toReversed().join(' '),
    );
  });

  // `a` and `c` tie on `n`, `d` has no `t` and `e` has no `n`, which covers ties as well as
  // missing ordered fields.
  const documents = [
    stored('x/a', { n: int(2), t: int(1) }),
    stored('x/b', { n: int(1), t: int(2) }),
    stored('x/c', { n: int(2), t: int(3) }),
    stored('x/d', { n: int(3) }),
    stored('x/e', { t: int(3) }),
  ];
  // A leading minus asks for descending order: `by('n', '-t')` sorts by rising `n` and, where that
  // is equal, by falling `t`.
  const by = (...fields: string[]) => ({
    orderBy: fields.map((one) => ({
      ...field(one.replace('-', '')),
      direction: one.startsWith('-') ? ('DESCENDING' as const) : ('ASCENDING' as const),
    })),
  });
  // Falling `n` makes the name fall too: `d` with 3, then `c` before `a`, both with 2, then `b`. A
  // position of 2 stands for `a` and `c` together; with a name added it stands for one document,
  // so that `c` follows `a`. A missing `before` counts as false.
  it.each<[string, StructuredQuery, string]>([
    ['by name', {}, 'a b c d e'],
    ['by an inequality, then the name', { where: where('n', 'GREATER_THAN', int(0)) }, 'b a c d'],
    ['only documents with every ordered field', by('n', '-t'), 'b c a'],
    ['ties in the direction of the last field', by('-n'), 'd c a b'],
    ['with offset and limit', { ...by('n'), offset: 1, limit: { value: 2 } }, 'a c'],
    ['nothing of a limit of 0', { limit: 0 }, ''],
    ['from a position on', { ...by('n'), startAt: { values: [int(2)], before: true } }, 'a c d'],
    ['after a position', { ...by('n'), startAt: { values: [int(2)], before: false } }, 'd'],
    ['after a document', { ...by('n'), startAt: { values: [int(2), named('x/a')] } }, 'c d'],
    ['up to a position', { ...by('-n'), endAt: { values: [int(2)], before: false } }, 'd c a'],
    ['before a position', { ...by('-n'), endAt: { values: [int(2)], before: true } }, 'd'],
  ])('%s', (_, query, expected) => expect(ask(documents, query)).toBe(expected));
});

it('finds the first few of many as if it had sorted them all', () => {
  const documents = Array.from({ length: 3000 }, (_, i) => {
    // 7919 and 1009 are different primes, so 1009 documents in a row get different values before
    // these repeat. In 3000 documents a value occurs two or three times, and the name has to
    // settle the ties. The lowest values are numbers, the highest texts, and those between are
    // times.
    const n = (i * 7919) % 1009;
    return stored(`x/${i}`, { n: n < 5 ? int(n) : n > 1003 ? text(`${n}`) : time(n) });
  });
  for (const direction of ['ASCENDING', 'DESCENDING'] as const) {
    const query = { orderBy: [{ ...field('n'), direction }] };
    // Without a limit nothing is dropped on the way, so this is the full sort that the short
    // answers are held against.
    const all = ask(documents, query).split(' ');
    // The small limits make the answer drop documents while it reads. An offset of 2995 with a
    // limit of 10 reaches past the end and gets the last five.
    for (const [offset, limit] of [
      [0, 1],
      [0, 200],
      [3, 7],
      [2995, 10],
    ] as const) {
      const few = all.slice(offset, offset + limit).join(' ');
      expect(ask(documents, { ...query, offset, limit })).toBe(few);
    }
  }
});

it('tells which documents lie in its collection, or in all of that id below a parent', () => {
  const query = { from: [{ collectionId: 'x' }] };
  const everywhere = { from: [{ collectionId: 'x', allDescendants: true }] };
  // `users/ab` merely begins like `users/a`, and `xx` like `x`: a comparison of bare prefixes
  // would mix them up.
  const paths = ['x/1', 'users/a/x/2', 'users/a/y/b/x/3', 'users/ab/x/4', 'users/a/xx/5'];
  const inside = (target: { parent: string; query: StructuredQuery }) => {
    const prepared = new PreparedQuery(target);
    return paths.filter((path) => prepared.matches(stored(path, {}))).map((path) => path.at(-1));
  };
  expect(inside({ parent: '', query })).toEqual(['1']);
  // Without `allDescendants` the deeper `users/a/y/b/x` stays out, although it lies below the same
  // parent.
  expect(inside({ parent: 'users/a', query })).toEqual(['2']);
  expect(inside({ parent: '', query: everywhere })).toEqual(['1', '2', '3', '4']);
  expect(inside({ parent: 'users/a', query: everywhere })).toEqual(['2', '3']);
});

it('counts, sums and averages documents that have every summed field', () => {
  // `b` is a text in the second document and missing in the third, and the two are treated
  // differently.
  const fields: WireFields[] = [
    { a: int(1), b: int(5) },
    { a: int(2), b: text('no number') },
    { a: double(0.5) },
  ];
  const documents = fields.map((one, i) => stored(`x/${i}`, one));
  const sum = { alias: 's', sum: field('a') };
  const avg = { alias: 'v', avg: field('a') };
  const count = { alias: 'c', count: {} };
  expect(aggregated(documents, [count])).toEqual({ c: int(3) });
  expect(aggregated(documents, [sum, avg])).toEqual({ s: double(3.5), v: double(3.5 / 3) });
  // Asking for `b` drops the third document from all three results, so `a` gives 1 + 2 and the
  // count is 2. The text adds nothing to the sum of `b`, but its document still counts.
  expect(aggregated(documents, [sum, count, { alias: 'b', sum: field('b') }])).toEqual({
    s: int(3),
    c: int(2),
    b: int(5),
  });
  // A sum of nothing is a whole 0, while an average of nothing is null.
  expect(aggregated([], [sum, avg])).toEqual({ s: int(0), v: nothing });
});

// No documents are given, so a refusal can't depend on a value met while reading. The position is
// refused because this order has the name alone, which leaves its second value without a field.
it.each<[string, StructuredQuery]>([
  ['no collection', { from: [] }],
  ['an empty list', { where: where('n', 'IN', list()) }],
  ['31 values', { where: where('n', 'IN', list(...Array.from({ length: 31 }, (_, i) => int(i)))) }],
  ['an unknown operator', { where: where('n', 'LIKE', int(1)) }],
  ['a filter without field', { where: { fieldFilter: {} } as Filter }],
  ['an empty filter', { where: {} as Filter }],
  ['an empty composite', { where: both('AND') }],
  ['a value without type', { where: where('n', 'EQUAL', {} as WireValue) }],
  ['a name as text', { where: where('__name__', 'EQUAL', text('a')) }],
  ['a negative limit', { limit: -1 }],
  ['a position beyond the order', { startAt: { values: [named('x/a'), int(1)] } }],
  ['an order without field', { orderBy: [{}] as StructuredQuery['orderBy'] }],
])('refuses a query with %s as a wrong argument', (_, query) => {
  expect(() => ask([], query)).toThrow(expect.objectContaining({ status: 'INVALID_ARGUMENT' }));
});

it('refuses a filter nested without end', () => {
  let filter = where('n', 'EQUAL', int(1));
  // Each round wraps the filter in one more `AND`. Plain recursion over 100,000 levels could run
  // out of stack, and that error has no such status.
  for (let i = 0; i < 100_000; i++) filter = both('AND', filter);
  expect(() => ask([], { where: filter })).toThrow(expect.objectContaining({ status: 'INVALID_ARGUMENT' }));
});
