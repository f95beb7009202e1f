import Database from 'better-sqlite3';
import { expect, test } from 'vitest';
import type { Write } from '#/model/writes';
import type { Query } from '#cloud/functions/cloud';
import { openServerDatabase } from '#cloud/local/documents/database';
import { openMoment } from '#cloud/local/documents/moment';
import { openDocumentStore } from '#cloud/local/documents/store';
import { wireWrite } from '#cloud/local/documents/wireWrite';

test('long lists are read as they stood, whatever is changed, made or deleted on the way', async () => {
  const store = openDocumentStore(new Database(':memory:'));
  const write = (...writes: Write[]) => store.commit(writes.map(wireWrite));
  // Bytes and JavaScript don't agree on the order of the last two.
  const ids = [...Array.from({ length: 450 }, (_, index) => `k${1000 + index}`), 'ﬁ', '😀'];
  write(...ids.map((id, n): Write => ({ path: `users/a/kasa/${id}`, set: { n, even: n % 2 === 0 } })));
  write(
    { path: 'users/a/kasa/k1000/notlar/1', set: { n: -1 } },
    { path: 'users/a/kasalar/1', set: { n: -1 } },
  );

  const cash = openServerDatabase(store).collection('users/a/kasa');
  const moment = openMoment(store);
  const read = async (list: Query, meanwhile = () => {}) => {
    const found: unknown[] = [];
    for await (const page of moment.pages(list)) {
      found.push(...page.map((one) => one.data().n));
      meanwhile();
    }
    return found.sort((a, b) => Number(a) - Number(b));
  };
  let times = 0;
  const disturb = () => {
    const changed = ['k1001', 'k1300', 'k1449'].map(
      (id): Write => ({ path: `users/a/kasa/${id}`, set: { n: 7 } }),
    );
    const gone = ['k1002', 'k1199', 'k1200', 'k1399', 'ﬁ', '😀'].map(
      (id): Write => ({ path: `users/a/kasa/${id}`, delete: true }),
    );
    write(...changed, { path: `users/a/kasa/k1300b${times++}`, set: { n: 7 } });
    store.takeOver([gone.map(wireWrite)]);
  };
  const all = ids.map((_, n) => n);
  expect(await read(cash, disturb)).toEqual(all);
  expect(times).toBeGreaterThan(2);
  expect(await read(cash.where('even', '==', true))).toEqual(all.filter((n) => n % 2 === 0));
  moment.end();
});
