/*
 * Runs the query functions on the real Firestore client with its network turned off, so writes and
 * answers stay in the memory cache. Most tests write documents, subscribe, collect what comes and
 * wait for it with `vi.waitFor`. They share one store, and documents stay from test to test, so
 * paths and filters keep the tests apart.
 */
import { deleteApp, initializeApp } from 'firebase/app';
import {
  deleteDoc,
  disableNetwork,
  doc,
  initializeFirestore,
  memoryLocalCache,
  serverTimestamp,
  setDoc,
} from 'firebase/firestore';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { between, readNow, watchConfirmedList, watchList } from '#/data/query';
import { store } from '#/data/store';
import { date, record, text } from '#/model/record';

/** The real client without a connection: it answers from what the phone has written. */
vi.mock('#/data/store', () => {
  const app = initializeApp({ projectId: 'test' });
  return { store: initializeFirestore(app, { localCache: memoryLocalCache() }) };
});
// Never resolves: work that awaits idleness stays put during the tests.
vi.mock('#/data/line/idle', () => ({ storeIsIdle: () => new Promise(() => {}) }));
beforeAll(() => disableNetwork(store));
afterAll(() => deleteApp(store.app));

const note = record({ ad: text, tarih: date });
const day = (number: number) => new Date(Date.UTC(2026, 2, number));
/**
 * Offline, the promise of `setDoc` stays pending, since it waits for the server; awaiting it would
 * hang. Listeners see the write without it.
 */
const put = (id: string, ad: string, tarih: unknown) => void setDoc(doc(store, 'notlar', id), { ad, tarih });

test('a list follows its changes; what stayed as it was stays the same object', async () => {
  put('a', 'A', day(2));
  put('b', 'B', day(5));
  put('early', 'E', day(1));
  put('late', 'L', day(9));
  const results: { id: string; ad: string }[][] = [];
  // Day 1 lies before the range and day 9 is its excluded end, so days 5 and 2 remain: 'BA'.
  const question = { path: 'notlar', filters: between('tarih', day(2), day(9)), order: '-tarih', limit: 2 };
  const subscription = watchList(question, note.read).subscribe((found) => results.push(found));
  const next = (count: number) => vi.waitFor(() => expect(results).toHaveLength(count));
  const names = () =>
    results
      .at(-1)!
      .map((one) => one.ad)
      .join('');

  await next(1);
  expect(names()).toBe('BA');
  put('a', 'A2', day(2));
  await next(2);
  expect(names()).toBe('BA2');
  expect(results[1]![0]).toBe(results[0]![0]);
  // Day 7 takes the first place and the limit of 2 pushes A2 out; once B is deleted below, A2
  // comes back.
  put('c', 'C', day(7));
  await next(3);
  expect(names()).toBe('CB');
  void deleteDoc(doc(store, 'notlar', 'b'));
  await next(4);
  expect(names()).toBe('CA2');
  expect(results[3]![0]).toBe(results[2]![0]);
  subscription.unsubscribe();
});

test('a list tells what the server has not seen; a time that it will set reads as now', async () => {
  put('new', 'N', serverTimestamp());
  let latest: { confirmed: boolean; pending: ReadonlySet<string>; records: { tarih: Date | null }[] };
  const question = { path: 'notlar', filters: [['ad', '==', 'N'] as const] };
  const subscription = watchConfirmedList(question, note.read).subscribe((found) => {
    latest = found;
  });
  await vi.waitFor(() => expect(latest.records).toHaveLength(1));
  expect([latest!.confirmed, [...latest!.pending]]).toEqual([false, ['new']]);
  expect(Math.abs(latest!.records[0]!.tarih!.getTime() - Date.now())).toBeLessThan(5000);
  subscription.unsubscribe();
});

test('a list in pieces is the whole list, and follows its changes', async () => {
  // Written in the order of Firestore's ids: digits, capitals, small letters. The question names
  // no order, so the result must match this one.
  const ids = ['0a', '5', '9z', 'Aa', 'Nz', 'a0', 'iz', 'r', 'zz'];
  for (const id of ids) void setDoc(doc(store, 'cihazlar', id), { ad: id, tur: 'kombi' });
  void setDoc(doc(store, 'cihazlar', 'b'), { ad: 'b', tur: 'klima' });
  const results: string[] = [];
  const question = {
    path: 'cihazlar',
    filters: [['tur', '==', 'kombi'] as const],
    inPieces: { isLong: true },
  };
  const subscription = watchConfirmedList(question, note.read).subscribe(({ records }) =>
    results.push(records.map((one) => one.ad).join(' ')),
  );
  // The whole array is compared: a partial list shown first would be an entry of its own and fail
  // the test.
  await vi.waitFor(() => expect(results).toEqual([ids.join(' ')]));
  void deleteDoc(doc(store, 'cihazlar', 'Aa'));
  await vi.waitFor(() => expect(results.at(-1)).toBe('0a 5 9z Nz a0 iz r zz'));
  subscription.unsubscribe();
});

test('a phone that says itself that it is off line doesn’t wait a second for each action', async () => {
  put('x', 'X', day(1));
  vi.stubGlobal('navigator', { onLine: false });
  const begun = performance.now();
  expect(await readNow('notlar/x', note.read)).toMatchObject({ ad: 'X' });
  // `readNow` gives the server 100 ms when the phone says it is off line, otherwise 1000; a bound
  // of 900 tells the two apart.
  expect(performance.now() - begun).toBeLessThan(900);
  vi.unstubAllGlobals();
});
