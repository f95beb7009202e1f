import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { afterEach, beforeEach, describe, expect, it } from 'vitest';
import { type Fields, plus, removed, serverTime, union, type Write, without } from '#/model/writes';
import type { Database, Transaction } from '#cloud/functions/cloud';
import { type DatabaseFile, openDatabaseFile } from '#cloud/local/databaseFile';
import { openServerDatabase } from '#cloud/local/documents/database';
import { readableFields } from '#cloud/local/documents/plainValues';
import { openDocumentStore } from '#cloud/local/documents/store';
import type { DocumentStore } from '#cloud/local/documents/types';
import { wireWrite } from '#cloud/local/documents/wireWrite';

let folder: string;
let file: DatabaseFile;
let store: DocumentStore;
let database: Database;
beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'database-'));
  file = openDatabaseFile(folder);
  store = openDocumentStore(file);
  database = openServerDatabase(store, { by: 'ali' });
});
afterEach(() => {
  file.close();
  rmSync(folder, { recursive: true });
});
const write = (...writes: Write[]) => store.commit(writes.map(wireWrite));
const stored = (path: string) => {
  const document = store.get(path);
  return document && readableFields(document.fields);
};

describe('writes as data', () => {
  const before: Fields = { ad: 'Ali', n: 1, ekip: { a: { x: 1 }, 'b.c': 2 }, liste: ['a', 'b'] };

  it.each<[string, Omit<Write, 'path'>, Fields]>([
    ['a set replaces all', { set: { n: 2, leer: {} } }, { n: 2, leer: {} }],
    [
      'a merge lays maps over maps and keeps lists whole',
      { merge: { n: plus(2), ekip: { a: { y: 2 }, 'b.c': removed, leer: {} }, liste: ['c'] } },
      { ad: 'Ali', n: 3, ekip: { a: { x: 1, y: 2 }, leer: {} }, liste: ['c'] },
    ],
    [
      'an update reaches into maps and replaces maps',
      { update: { 'ekip.a': { y: plus(1) }, ad: removed, liste: union('b', 'c') } },
      { n: 1, ekip: { a: { y: 1 }, 'b.c': 2 }, liste: ['a', 'b', 'c'] },
    ],
    ['elements are taken out', { merge: { liste: without('a') } }, { ...before, liste: ['b'] }],
    ['an empty merge leaves all', { merge: {} }, before],
  ])('%s', (_, change, after) => {
    write({ path: 'x/1', set: before });
    write({ path: 'x/1', ...change } as Write);
    expect(stored('x/1')).toEqual(after);
  });

  it('refuses on this machine what the hosted client refuses', () => {
    for (const change of [
      { set: { a: removed } },
      { update: { a: { b: removed } } },
      { set: { a: undefined } },
      { set: { a: [serverTime] } },
    ]) {
      expect(() => write({ path: 'x/1', ...change } as Write)).toThrow(TypeError);
    }
    expect(() => write({ path: 'x/2', update: { a: 1 } })).toThrow(
      expect.objectContaining({ status: 'NOT_FOUND' }),
    );
  });
});

it('gives back every kind of value', async () => {
  const zaman = new Date('2026-03-01T08:30:00.123Z');
  const values = {
    a: 1,
    b: -0,
    c: 1.5,
    d: Number.NaN,
    e: null,
    f: true,
    g: 'ş',
    h: [1, { i: 'x' }],
    j: Buffer.from('ab'),
  };
  write({ path: 'x/1', set: { ...values, zaman, srv: serverTime } });
  const {
    zaman: read,
    srv,
    ...others
  } = (await database.doc('x/1').get()).data() as Record<string, { toDate(): Date }>;
  expect(others).toEqual(values);
  expect(read?.toDate()).toEqual(zaman);
  expect(read).toMatchObject({ seconds: zaman.getTime() / 1000 - 0.123, nanoseconds: 123_000_000 });
  expect(Math.abs(srv!.toDate().getTime() - Date.now())).toBeLessThan(5000);

  // Places, references and microseconds, as phones may store them, survive being read and written.
  const fields = {
    yer: { geoPointValue: { latitude: 41, longitude: 29 } },
    kim: { referenceValue: 'projects/p/databases/(default)/documents/users/a' },
    an: { timestampValue: '2026-01-01T00:00:00.123456Z' },
  };
  store.commit([{ update: { name: 'projects/p/databases/(default)/documents/x/2', fields } }]);
  write({ path: 'x/3', set: stored('x/2')! });
  expect(store.get('x/3')?.fields).toEqual(fields);
});

it('answers queries in their implied order, and only those that have an index', async () => {
  for (const [i, n] of [3, 1, 2, 5].entries())
    write({ path: `users/a/kasa/${i}`, set: { n, tur: n > 2 ? 'gelir' : 'gider' } });
  const kasa = database.collection('users/a/kasa');
  const found = async (query: { get(): Promise<{ docs: { id: string }[] }> }) =>
    (await query.get()).docs.map(({ id }) => id);
  expect(await found(kasa)).toEqual(['0', '1', '2', '3']);
  expect(await found(kasa.where('n', '>', 1))).toEqual(['2', '0', '3']);
  expect(await found(kasa.orderBy('n', 'desc').limit(2))).toEqual(['3', '0']);
  expect(await found(kasa.where('tur', '==', 'gelir').where('n', 'in', [1, 3]))).toEqual(['0']);
  await expect(kasa.where('tur', '==', 'gelir').orderBy('n').get()).rejects.toThrow(/requires an index/);
  expect(await found(database.collection('users'))).toEqual([]);
  expect(kasa.doc().id).toMatch(/^[A-Za-z0-9]{20}$/);
});

describe('a transaction', () => {
  const raise = async (transaction: Transaction) => {
    const reference = database.doc('x/1');
    const n = (await transaction.get(reference)).data()?.n as number;
    transaction.update(reference, { n: n + 1 });
    return n;
  };

  it('runs alone, so that none counts from an old number', async () => {
    write({ path: 'x/1', set: { n: 0 } });
    const results = await Promise.all(Array.from({ length: 20 }, () => database.runTransaction(raise)));
    expect(results).toEqual(Array.from({ length: 20 }, (_, i) => i));
    expect(stored('x/1')).toEqual({ n: 20 });
  });

  it('runs again when a phone wrote in between, and gives up when that never ends', async () => {
    write({ path: 'x/1', set: { n: 0 } });
    let runs = 0;
    const slow = (disturbances: number) => async (transaction: Transaction) => {
      const n = await raise(transaction);
      await wait(1);
      runs++;
      if (runs <= disturbances) write({ path: 'x/1', merge: { n: plus(10) } });
      else write({ path: 'x/other', merge: { n: plus(1) } });
      return n;
    };
    expect(await database.runTransaction(slow(2))).toBe(20);
    expect([stored('x/1'), runs]).toEqual([{ n: 21 }, 3]);
    await expect(database.runTransaction(slow(99))).rejects.toMatchObject({ status: 'ABORTED' });
  });

  it('keeps nothing when it fails, names the writer when it succeeds', async () => {
    const heard: string[] = [];
    store.onCommit(({ by }) => heard.push(by));
    const make = (id: string, fail = false) =>
      database.runTransaction(async (transaction) => {
        transaction.create(database.doc(`x/${id}`), { a: 1 });
        transaction.set(database.doc('x/both'), { [id]: 1 }, { merge: true });
        if (fail) throw new Error('changed my mind');
      });
    await expect(make('1', true)).rejects.toThrow('changed my mind');
    await make('1');
    await expect(make('1')).rejects.toMatchObject({ status: 'ALREADY_EXISTS' });
    await make('2');
    expect(stored('x/both')).toEqual({ 1: 1, 2: 1 });
    expect(heard).toEqual(['ali', 'ali']);
  });

  it('refuses to read after writing, and to wait for another one inside', async () => {
    const late = database.runTransaction(async (transaction) => {
      transaction.set(database.doc('x/1'), {});
      await transaction.get(database.doc('x/1'));
    });
    await expect(late).rejects.toThrow(/reads before it writes/);
    await expect(database.runTransaction(() => database.runTransaction(raise))).rejects.toThrow(
      /inside another/,
    );
    expect(stored('x/1')).toBeUndefined();
  });
});
