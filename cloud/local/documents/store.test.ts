/*
 * Tests the document store through its public methods, on a real database file in a temporary
 * folder that is made and removed around every test. The tests share `folder`, `file` and `store`;
 * `reopen` swaps the last two for new ones on the same folder, which shows what was really kept on
 * the disk. Commits are the way in, and reads, change lists and listeners show what came of them.
 * Times are whole microseconds, and later tests move the machine's clock or swap the folder to see
 * how the store's own clock copes.
 */
import { cpSync, mkdtempSync, renameSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { type DatabaseFile, openDatabaseFile } from '#cloud/local/databaseFile';
import { nameOfPath } from '#cloud/local/documents/names';
import { openDocumentStore } from '#cloud/local/documents/store';
import type { Commit, DocumentStore, WireFields, WireValue, WireWrite } from '#cloud/local/documents/types';
import { timeOfMicros } from '#cloud/local/documents/values';

let folder: string;
let file: DatabaseFile;
let store: DocumentStore;
beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'store-'));
  file = openDatabaseFile(folder);
  store = openDocumentStore(file);
});
// The file is closed before its folder goes, so that no open database is left pointing at deleted
// files.
afterEach(() => {
  file.close();
  rmSync(folder, { recursive: true });
});
/**
 * Imitates a restart. Listeners belong to the store they were given to, so a test that needs one
 * registers it after this call.
 */
const reopen = () => {
  file.close();
  file = openDatabaseFile(folder);
  store = openDocumentStore(file);
};

const int = (value: number): WireValue => ({ integerValue: String(value) });
const text = (value: string): WireValue => ({ stringValue: value });
const map = (fields: WireFields): WireValue => ({ mapValue: { fields } });
const list = (...values: WireValue[]): WireValue => ({ arrayValue: { values } });
/**
 * Takes a short path and writes the full name. `more` adds what stands beside the update, such as
 * a mask, transforms or a precondition.
 */
const update = (path: string, fields: WireFields, more: Partial<WireWrite> = {}): WireWrite => ({
  update: { name: nameOfPath(path), fields },
  ...more,
});
const remove = (path: string): WireWrite => ({ delete: nameOfPath(path) });
/**
 * Reads the top-level collection alone; a `kasa` below another document needs `allDescendants`.
 */
const kasa = { parent: '', query: { from: [{ collectionId: 'kasa' }] } };

describe('writes', () => {
  // Each row gives the extras of the second write, its fields and the fields expected afterwards.
  // In the mask case `a` and `m.x` are set, and `a.b` inside `m` goes because it is listed without
  // a value. `gone.deep` is missing on both sides and does nothing, `other` is ignored because the
  // mask doesn't list it, and `n` stays for the same reason.
  it.each<[string, Partial<WireWrite>, WireFields, WireFields]>([
    ['without a mask replace the document', {}, { a: int(1) }, { a: int(1) }],
    [
      'with a mask set and take away only what it lists',
      { updateMask: { fieldPaths: ['a', 'm.x', 'm.`a.b`', 'gone.deep'] } },
      { a: int(1), m: map({ x: int(2) }), other: int(9) },
      { a: int(1), m: map({ x: int(2), y: int(5) }), n: int(7) },
    ],
    [
      'with an empty mask leave all fields',
      { updateMask: {} },
      {},
      { a: text('old'), m: map({ 'a.b': int(4), y: int(5) }), n: int(7) },
    ],
    [
      'reach into what was no map',
      { updateMask: { fieldPaths: ['n.inner'] } },
      { n: map({ inner: int(1) }) },
      { a: text('old'), m: map({ 'a.b': int(4), y: int(5) }), n: map({ inner: int(1) }) },
    ],
  ])('%s', (_, write, fields, expected) => {
    store.commit([update('kasa/1', { a: text('old'), m: map({ 'a.b': int(4), y: int(5) }), n: int(7) })]);
    store.commit([update('kasa/1', fields, write)]);
    expect(store.get('kasa/1')?.fields).toEqual(expected);
    // Asked again after a restart, because the first answer could have come from memory.
    reopen();
    expect(store.get('kasa/1')?.fields).toEqual(expected);
  });

  // Each row gives the old value, the transform and the new value. 2^53 + 1 plus 2 has to be
  // exact, which doubles can't do, and a sum beyond 2^63 - 1 stays at that number. Elements are
  // compared by value: the double 1 counts as already present beside the whole 1, and 3 is added
  // once although it is given twice.
  it.each<[string, WireValue | undefined, object, WireValue]>([
    ['adds whole numbers', int(2), { increment: int(-3) }, int(-1)],
    [
      'adds beyond 2^53',
      { integerValue: '9007199254740993' },
      { increment: int(2) },
      { integerValue: '9007199254740995' },
    ],
    ['adds decimals', int(2), { increment: { doubleValue: 0.5 } }, { doubleValue: 2.5 }],
    ['adds to nothing', undefined, { increment: int(4) }, int(4)],
    ['adds to a text as to nothing', text('x'), { increment: int(4) }, int(4)],
    [
      'stops at the largest number',
      { integerValue: '9223372036854775807' },
      { increment: int(1) },
      { integerValue: '9223372036854775807' },
    ],
    ['keeps the larger', int(2), { maximum: { doubleValue: 1.5 } }, int(2)],
    ['keeps the smaller', int(2), { minimum: { doubleValue: 1.5 } }, { doubleValue: 1.5 }],
    [
      'adds missing elements once',
      list(int(1), text('a')),
      { appendMissingElements: { values: [{ doubleValue: 1 }, int(3), int(3)] } },
      list(int(1), text('a'), int(3)),
    ],
    [
      'takes out every equal element',
      list(int(1), int(2), int(1)),
      { removeAllFromArray: { values: [int(1)] } },
      list(int(2)),
    ],
  ])('a transform %s', (_, old, transform, expected) => {
    // Without an old value there isn't even a document, so the transform has to create it along
    // with the map `inner`.
    if (old) store.commit([update('kasa/1', { inner: map({ x: old }) })]);
    // The empty mask leaves the existing fields alone; without one the write would replace the
    // document by an empty one first.
    const { results } = store.commit([
      update('kasa/1', {}, { updateMask: {}, updateTransforms: [{ fieldPath: 'inner.x', ...transform }] }),
    ]);
    expect(store.get('kasa/1')?.fields).toEqual({ inner: map({ x: expected }) });
    // Transforms of numbers report the new value, those of lists report null.
    const isList = 'arrayValue' in expected;
    expect(results[0]?.transformResults).toEqual([isList ? { nullValue: null } : expected]);
  });

  it('gives every server time of a batch the same whole millisecond, which the check hears too', () => {
    const transform = { updateTransforms: [{ fieldPath: 'at', setToServerValue: 'REQUEST_TIME' as const }] };
    let heard = 0;
    // Two documents in one commit, so that a time taken separately for each write could show up as
    // a difference.
    const { time } = store.commit([update('kasa/1', {}, transform), update('kasa/2', {}, transform)], {
      check: (_changes, _writes, now) => {
        heard = now;
      },
    });
    // The commit's time counts microseconds, and the server time drops the last three digits:
    // 1,234,567 would become 1,234,000.
    expect(heard).toBe(Math.floor(time / 1000) * 1000);
    for (const path of ['kasa/1', 'kasa/2']) {
      expect(store.get(path)?.fields.at).toEqual({ timestampValue: timeOfMicros(heard) });
    }
  });

  it('lets later writes of a batch see earlier ones, and tells of each document once', () => {
    const commits: Commit[] = [];
    store.onCommit((commit) => commits.push(commit));
    // Adds one to `n`, but only if the document exists. Within the batch that holds just because
    // the write before it is already visible.
    const add = update(
      'kasa/1',
      {},
      {
        updateMask: {},
        updateTransforms: [{ fieldPath: 'n', increment: int(1) }],
        currentDocument: { exists: true },
      },
    );
    // `n` goes from 1 to 2 to 3. `kasa/2` is created and removed in the same batch, so in the end
    // nothing happened to it.
    store.commit([update('kasa/1', { n: int(1) }), add, add, update('kasa/2', {}), remove('kasa/2')], {
      by: 'ali',
    });
    expect(store.get('kasa/1')?.fields).toEqual({ n: int(3) });
    // `toMatchObject` compares the length of arrays, so this also proves that there was one commit
    // with one change, and none for `kasa/2`. `before` is the state ahead of the whole batch, not
    // ahead of the last write.
    expect(commits).toMatchObject([{ by: 'ali', changes: [{ path: 'kasa/1', before: undefined }] }]);
  });

  it('takes a write that changes nothing for no change', () => {
    const first = store.commit([update('kasa/1', { a: int(1), b: int(2) })]);
    // The same fields in another sequence, and the removal of a document that doesn't exist.
    const second = store.commit([update('kasa/1', { b: int(2), a: int(1) }), remove('kasa/none')]);
    expect(second.time).toBeGreaterThan(first.time);
    // The clock moves on even so. The unchanged document answers with its old version, the removal
    // with the time of this commit.
    expect(second.results).toEqual([{ updateTime: first.time }, { updateTime: second.time }]);
    expect(store.get('kasa/1')?.updateTime).toBe(first.time);
    // An empty list says that nothing changed; `undefined` would say that the store can't tell.
    expect(store.changedSince(kasa, first.time)).toEqual([]);
  });
});

describe('a refused batch', () => {
  // Built from the inside out in a loop, as a recursive helper would itself run out of stack at a
  // million levels.
  const nested = (levels: number): WireValue => {
    let value: WireValue = int(1);
    for (let i = 0; i < levels; i++) value = map({ a: value });
    return value;
  };
  // Puts any value, however malformed, into a document other than the one the batch changes first.
  const bad = (value: unknown) => update('kasa/2', { a: value as WireValue });

  // Each row gives the status, a title and the write to refuse. `JSON.parse` is used for the
  // reserved field because it makes `__proto__` an ordinary key, where an object literal would set
  // the prototype. The number is one above the largest signed 64-bit integer. `ş` takes two bytes
  // in UTF-8, so 600,000 of them exceed 1 MiB although the characters alone don't.
  it.each<[string, string, WireWrite]>([
    ['NOT_FOUND', 'a missing document', update('kasa/9', {}, { currentDocument: { exists: true } })],
    ['NOT_FOUND', 'deleting a missing document', { ...remove('kasa/9'), currentDocument: { exists: true } }],
    ['ALREADY_EXISTS', 'an existing document', update('kasa/1', {}, { currentDocument: { exists: false } })],
    [
      'FAILED_PRECONDITION',
      'an older version',
      { verify: nameOfPath('kasa/1'), currentDocument: { updateTime: '2020-01-01T00:00:00.000000000Z' } },
    ],
    ['INVALID_ARGUMENT', 'no write', {}],
    ['INVALID_ARGUMENT', 'null', null as unknown as WireWrite],
    ['INVALID_ARGUMENT', 'the path of a collection', remove('kasa')],
    ['INVALID_ARGUMENT', 'an empty id', remove('kasa//a/b')],
    ['INVALID_ARGUMENT', 'dots as id', remove('kasa/..')],
    ['INVALID_ARGUMENT', 'a reserved id', remove('kasa/__proto__')],
    ['INVALID_ARGUMENT', 'half a character', remove('kasa/\ud800')],
    ['INVALID_ARGUMENT', 'a name without database', { delete: 'kasa/1' }],
    [
      'INVALID_ARGUMENT',
      'a reserved field',
      bad({ mapValue: { fields: JSON.parse('{"__proto__":{"nullValue":null}}') } }),
    ],
    ['INVALID_ARGUMENT', 'an unknown type', bad({ moneyValue: 1 })],
    ['INVALID_ARGUMENT', 'two types', bad({ integerValue: '1', stringValue: 'a' })],
    ['INVALID_ARGUMENT', 'no value', bad(null)],
    ['INVALID_ARGUMENT', 'too large a number', bad({ integerValue: '9223372036854775808' })],
    ['INVALID_ARGUMENT', 'an impossible time', bad({ timestampValue: '2026-13-01T00:00:00Z' })],
    ['INVALID_ARGUMENT', 'a list in a list', bad(list(list()))],
    ['INVALID_ARGUMENT', '21 levels', bad(nested(21))],
    ['INVALID_ARGUMENT', 'a million levels', bad(nested(1_000_000))],
    ['INVALID_ARGUMENT', 'more than 1 MiB', bad(text('ş'.repeat(600_000)))],
    ['INVALID_ARGUMENT', 'an open back-quote', update('kasa/1', {}, { updateMask: { fieldPaths: ['`a'] } })],
    ['INVALID_ARGUMENT', 'an empty segment', update('kasa/1', {}, { updateMask: { fieldPaths: ['a..b'] } })],
    [
      'INVALID_ARGUMENT',
      'adding a text',
      update('kasa/1', {}, { updateTransforms: [{ fieldPath: 'a', increment: text('1') }] }),
    ],
    [
      'INVALID_ARGUMENT',
      'an unknown transform',
      update('kasa/1', {}, { updateTransforms: [{ fieldPath: 'a' }] }),
    ],
  ])('%s: %s', (status, _, write) => {
    store.commit([update('kasa/1', { a: int(1) })]);
    const time = store.time;
    const told = vi.fn();
    store.onCommit(told);
    // The batch starts with a valid write, so a refusal has to undo what came before it and not
    // just skip the bad one.
    expect(() => store.commit([update('kasa/1', { a: int(2) }), write])).toThrow(
      expect.objectContaining({ status }),
    );
    expect(store.get('kasa/1')?.fields).toEqual({ a: int(1) });
    // A refused batch doesn't use up a time either.
    expect(store.time).toBe(time);
    expect(told).not.toHaveBeenCalled();
  });

  it('keeps nothing when a check or a listener within the commit refuses', () => {
    // A table beside the documents shows whether what a listener writes is undone together with
    // the commit.
    file.exec('create table notes (text text)');
    const refuse = () => {
      throw new Error('no');
    };
    expect(() => store.commit([update('kasa/1', {})], { check: refuse })).toThrow('no');
    // The listener writes its note first and throws afterwards, so the note reaches the file and
    // has to be taken back. For a quiet commit it returns early, which lets `kasa/2` through while
    // it is still registered.
    const stop = store.withinCommit(({ quiet }) => {
      if (quiet) return;
      file.exec("insert into notes values ('lost')");
      refuse();
    });
    expect(() => store.commit([update('kasa/1', {})])).toThrow('no');
    store.commit([update('kasa/2', {})], { quiet: true });
    // After this the listener no longer runs, so an ordinary commit goes through again.
    stop();
    store.commit([update('kasa/3', {})]);
    expect(store.query(kasa).map(({ path }) => path)).toEqual(['kasa/2', 'kasa/3']);
    // `pluck` returns the bare first column, here the count.
    expect(file.prepare('select count(*) from notes').pluck().get()).toBe(0);
  });

  it('says that the disk is full, and goes on when there is room again', () => {
    store.commit([update('kasa/1', { a: int(1) })]);
    // Allows the file no more pages than it has now, which acts like a full disk as soon as it
    // needs to grow.
    file.pragma(`max_page_count = ${file.pragma('page_count', { simple: true })}`);
    const large = update('kasa/2', { a: text('x'.repeat(500_000)) });
    // The small change comes first and would fit by itself, yet it must not survive the failure of
    // the large one.
    expect(() => store.commit([update('kasa/1', { a: int(2) }), large])).toThrow(
      expect.objectContaining({ status: 'RESOURCE_EXHAUSTED', message: expect.stringContaining('full') }),
    );
    expect(store.get('kasa/1')?.fields).toEqual({ a: int(1) });
    // The same store goes on without being opened again.
    file.pragma('max_page_count = 1000000');
    store.commit([large]);
    expect(store.query(kasa)).toHaveLength(2);
  });
});

it('answers queries from the disk, and takes malformed ones for wrong arguments', () => {
  // Written out of order on purpose, since the result is expected by name.
  store.commit([
    update('kasa/2', { n: int(2) }),
    update('kasa/1', { n: int(1) }),
    update('users/a/kasa/3', { n: int(4) }),
  ]);
  const everywhere = { parent: '', query: { from: [{ collectionId: 'kasa', allDescendants: true }] } };
  // Asks both queries afresh on each call, so that the second round sees the removal and the
  // addition.
  const paths = () => [kasa, everywhere].map((target) => store.query(target).map(({ path }) => path));
  expect(paths()).toEqual([
    ['kasa/1', 'kasa/2'],
    ['kasa/1', 'kasa/2', 'users/a/kasa/3'],
  ]);
  store.commit([remove('kasa/1'), update('kasa/4', { n: int(5) })]);
  expect(paths()).toEqual([
    ['kasa/2', 'kasa/4'],
    ['kasa/2', 'kasa/4', 'users/a/kasa/3'],
  ]);
  // 2 from `kasa/2` and 5 from `kasa/4`. The 4 under `users/a` isn't in this collection.
  expect(store.aggregate(kasa, [{ alias: 'sum', sum: { field: { fieldPath: 'n' } } }])).toEqual({
    sum: int(7),
  });

  // Each of these has null where an object is expected. They have to end as a wrong argument and
  // not as a bare TypeError, which has no status.
  for (const query of [
    null,
    { from: [null] },
    { ...kasa.query, where: { compositeFilter: null } },
    { ...kasa.query, orderBy: [null] },
  ]) {
    const target = { parent: '', query: query as never };
    expect(() => store.query(target)).toThrow(expect.objectContaining({ status: 'INVALID_ARGUMENT' }));
  }
  expect(() => store.aggregate(kasa, [{ alias: 'a', sum: {} as never }])).toThrow(
    expect.objectContaining({ status: 'INVALID_ARGUMENT' }),
  );
});

it('gives a repeated batch its first answer, also after a restart, until that was read', () => {
  // An increment shows a second run at once: `n` would be 2.
  const add = [
    update('kasa/1', {}, { updateMask: {}, updateTransforms: [{ fieldPath: 'n', increment: int(1) }] }),
  ];
  const first = store.commit(add, { repeatKey: 'a' });
  reopen();
  const told = vi.fn();
  store.onCommit(told);
  // The whole answer is equal, its time included, although the store was opened anew in between.
  expect(store.commit(add, { repeatKey: 'a' })).toEqual(first);
  expect(store.get('kasa/1')?.fields).toEqual({ n: int(1) });
  expect(told).not.toHaveBeenCalled();
  // Once the answer is forgotten, the same key starts a new commit, and this time `n` does reach
  // 2.
  store.forgetRepeat('a');
  expect(store.commit(add, { repeatKey: 'a' }).time).toBeGreaterThan(first.time);
  expect(store.get('kasa/1')?.fields).toEqual({ n: int(2) });
});

it('never turns its clock back, also when the one of the machine was', () => {
  const { time } = store.commit([update('kasa/1', {})]);
  // Just `Date` is replaced, so timers keep running as usual.
  vi.useFakeTimers({ now: new Date('2020-01-01'), toFake: ['Date'] });
  try {
    reopen();
    const opened = store.time;
    expect(opened).toBeGreaterThan(time);
    // With the machine's clock years behind, the store counts on by one microsecond from its own
    // last time.
    expect(store.commit([update('kasa/2', {})]).time).toBe(opened + 1);
  } finally {
    // In `finally`, as a failed expectation would otherwise leave the false date to the tests that
    // follow.
    vi.useRealTimers();
  }
});

it('knows by what a phone has seen that a backup was restored, and gives all documents new versions once', () => {
  const { time } = store.commit([update('kasa/1', {})]);
  // Closed before copying, so that the backup is taken from a database at rest.
  file.close();
  cpSync(folder, `${folder}-backup`, { recursive: true });
  file = openDatabaseFile(folder);
  store = openDocumentStore(file);
  // A version that the backup won't contain. A phone that has seen it is what later gives the
  // restore away.
  const lost = store.commit([update('kasa/1', { a: int(1) })]).time;
  // This time is one the store has reached itself, so the versions stay as they are.
  store.recognise(time);
  expect(store.get('kasa/1')?.updateTime).toBe(lost);

  file.close();
  // The backup takes the place of the folder, so the store goes back to before `lost`.
  rmSync(folder, { recursive: true });
  renameSync(`${folder}-backup`, folder);
  reopen();
  store.query(kasa);
  // A phone that hasn't seen more than the backup holds proves nothing, and the old version stays.
  store.recognise(time);
  expect(store.get('kasa/1')?.updateTime).toBe(time);
  const told = vi.spyOn(console, 'warn').mockImplementation(() => {});
  // Two phones report the time that this store never reached. The first brings new versions and a
  // warning; by the second the clock is already past `lost`, so nothing happens again.
  for (let phones = 0; phones < 2; phones++) store.recognise(lost);
  expect(told).toHaveBeenCalledTimes(1);
  expect(store.get('kasa/1')?.updateTime).toBe(store.time);
  expect(store.time).toBeGreaterThan(lost);
  // What happened up to `lost` is gone from this history, so the store can't say what changed
  // since.
  expect(store.changedSince(kasa, lost)).toBeUndefined();
});

it('tells a phone that comes back what changed and what went, as long as it knows', () => {
  const { time } = store.commit([update('kasa/1', {}), update('kasa/2', {}), update('kasa/1/notlar/a', {})]);
  // One change, two removals and one new document elsewhere; `stok/1` must not turn up in either
  // list.
  store.commit([
    update('kasa/2', { a: int(1) }),
    remove('kasa/1'),
    update('stok/1', {}),
    remove('kasa/1/notlar/a'),
  ]);
  reopen();
  // Removed documents are named along with changed ones. The paths are sorted because the test
  // doesn't rely on their sequence.
  expect(store.changedSince(kasa, time)?.sort()).toEqual(['kasa/1', 'kasa/2']);
  const notes = { parent: '', query: { from: [{ collectionId: 'notlar', allDescendants: true }] } };
  expect(store.changedSince(notes, time)).toEqual(['kasa/1/notlar/a']);
  // 60 seconds before the first commit, which lies further back than this store can answer for.
  expect(store.changedSince(kasa, time - 60_000_000)).toBeUndefined();

  // Moves the clock 31 days ahead, after which the earlier time is no longer answered.
  vi.useFakeTimers({ now: Date.now() + 31 * 24 * 3600_000, toFake: ['Date'] });
  try {
    const later = store.commit([update('kasa/3', {})]).time;
    expect(store.changedSince(kasa, time)).toBeUndefined();
    // A recent time still gets an answer, here an empty list rather than `undefined`.
    expect(store.changedSince(kasa, later)).toEqual([]);
  } finally {
    vi.useRealTimers();
  }
});

it('tells listeners of commits in order, those made by listeners too, and survives a broken one', () => {
  const heard: string[] = [];
  // Silences one call, for the listener that breaks on purpose.
  vi.spyOn(console, 'error').mockImplementationOnce(() => {});
  // Commits again while the first commit is still being told. The condition on the path keeps it
  // from answering its own commit without end.
  store.onCommit(({ changes }) => {
    if (changes[0]?.path === 'kasa/1') store.commit([update('kasa/2', {})]);
  });
  // Registered second, so it would hear of `kasa/2` first if the inner commit were told at once.
  // Its error must neither reach the caller nor cost it the next commit.
  store.onCommit(({ changes }) => {
    heard.push(changes[0]!.path);
    if (changes[0]?.path === 'kasa/1') throw new Error('broken');
  });
  store.commit([update('kasa/1', {})]);
  expect(heard).toEqual(['kasa/1', 'kasa/2']);
});
