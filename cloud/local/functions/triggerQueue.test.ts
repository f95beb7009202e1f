import { setFlagsFromString } from 'node:v8';
import { runInNewContext } from 'node:vm';
import Database from 'better-sqlite3';
import { expect, onTestFinished, test, vi } from 'vitest';
import { plus } from '#/model/writes';
import { trigger } from '#cloud/functions/trigger';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';
import { openDocumentStore } from '#cloud/local/documents/store';
import { wireWrite } from '#cloud/local/documents/wireWrite';
import { openTestCloud } from '#cloud/local/functions/testCloud';
import { startTriggers } from '#cloud/local/functions/triggerQueue';

/** Counts jobs and tells the owner; a second one follows from what the first writes. */
const count = trigger({
  name: 'say',
  documents: 'users/{business}/isler/{id}',
  async run({ business, before, after }) {
    if (before || !after) return undefined;
    return {
      writes: [{ path: `users/${business}/sayi/is`, merge: { adet: plus(1) } }],
      messages: [{ uid: business, title: 'Yeni iş', body: '', hedef: 'isler' }],
    };
  },
});
const double = trigger({
  name: 'ikiyeKatla',
  documents: 'users/{business}/sayi/{id}',
  repeats: 'anew',
  async run({ business }, read) {
    const counted = await read.document(`users/${business}/sayi/is`);
    const adet = (counted?.adet as number) * 2;
    return { writes: [{ path: `users/${business}/iki/is`, set: { adet } }] };
  },
});

test('events that come twice and out of order change nothing more', async () => {
  const cloud = await openTestCloud(buildBusiness({ owner: 'patron' }), { triggers: [count, double] });
  const job = (id: string) => ({ path: `users/patron/isler/${id}`, set: { tutar: 1 } });
  await cloud.write('ali', job('a'), job('b'));
  await cloud.write('patron', job('c'));
  await cloud.write('ali', { path: 'users/patron/isler/a', delete: true });

  expect(cloud.stored('users/patron/iki/is')).toEqual({ adet: 6 });
  // The owner isn't told what he did himself.
  expect(cloud.messages()).toHaveLength(2);
  expect(await cloud.repeatEvents()).toEqual([]);
});

test('what failed or was cut off runs at the next start, and only that', async () => {
  const file = new Database(':memory:');
  const store = openDocumentStore(file);
  const complaints = vi.spyOn(console, 'error').mockImplementation(() => {});
  const seen: string[] = [];
  let works = false;
  const start = () =>
    startTriggers(
      file,
      store,
      [
        {
          name: 'deneme',
          documents: 'isler/{id}',
          async handle({ documentId, by }) {
            if (documentId === 'b' && !works) throw new Error('no');
            seen.push(`${documentId} ${by}`);
          },
        },
      ],
      () => ({}) as never,
    );
  const write = (id: string, quiet = false) =>
    store.commit([wireWrite({ path: `isler/${id}`, set: {} })], { by: 'ali', quiet });

  const first = start();
  write('a');
  write('b');
  write('quiet', true);
  await first.idle();
  write('c');
  // Stops before "c" had its turn.
  await first.stop();
  expect(seen).toEqual(['a ali']);
  expect(complaints).toHaveBeenCalledOnce();

  works = true;
  const second = start();
  await second.idle();
  await second.stop();
  await start().stop();
  expect(seen).toEqual(['a ali', 'b ali', 'c ali']);
  complaints.mockRestore();
  file.close();
});

test('what failed is tried again by itself, and holds up nothing behind it', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  onTestFinished(() => void vi.useRealTimers());
  const complaints = vi.spyOn(console, 'error').mockImplementation(() => {});
  const file = new Database(':memory:');
  const store = openDocumentStore(file);
  const seen: string[] = [];
  let fails = true;
  const handle = async ({ documentId }: { documentId: string }) => {
    if (documentId === 'a' && fails) throw new Error('changed meanwhile');
    seen.push(documentId);
  };
  const queue = startTriggers(
    file,
    store,
    [{ name: 'x', documents: 'isler/{id}', handle }],
    () => ({}) as never,
  );
  // As with a full disk: even the note that an event is through can't be written.
  file.exec("create trigger full before delete on events begin select raise(abort, 'full'); end");
  for (const id of ['a', 'b', 'c']) store.commit([wireWrite({ path: `isler/${id}`, set: {} })]);
  await queue.idle();
  expect(seen).toEqual(['b', 'c']);

  fails = false;
  file.exec('drop trigger full');
  await vi.advanceTimersByTimeAsync(10_000);
  await queue.idle();
  expect(seen).toEqual(['b', 'c', 'a', 'b', 'c']);
  expect(file.prepare('select count(*) from events').pluck().get()).toBe(0);
  complaints.mockRestore();
});

test('what waits for its turn takes no room in the memory', async () => {
  setFlagsFromString('--expose-gc');
  const collect: () => void = runInNewContext('gc');
  const used = () => {
    collect();
    return process.memoryUsage().heapUsed;
  };
  const file = new Database(':memory:');
  const store = openDocumentStore(file);
  let goOn = () => {};
  const handle = () => new Promise<void>((resolve) => (goOn = resolve));
  const triggers = [{ name: 'x', documents: 'isler/{id}', handle }];
  const queue = startTriggers(file, store, triggers, () => ({}) as never);
  const before = used();
  for (let n = 0; n < 60; n++) {
    store.commit([wireWrite({ path: `isler/${n}`, set: { not: String(n).padEnd(1_000_000, 'x') } })]);
  }
  await vi.waitFor(() => expect(used() - before).toBeLessThan(10_000_000));
  const stopped = queue.stop();
  goOn();
  await stopped;
});

test('an event is kept or lost together with its commit', () => {
  const file = new Database(':memory:');
  const store = openDocumentStore(file);
  startTriggers(
    file,
    store,
    [{ name: 'x', documents: 'isler/{id}', handle: async () => {} }],
    () => ({}) as never,
  );
  // Fails after the event was written down.
  store.withinCommit(() => {
    throw new Error('disk full');
  });
  expect(() => store.commit([wireWrite({ path: 'isler/a', set: {} })])).toThrow('disk full');
  expect(file.prepare('SELECT count(*) FROM events').pluck().get()).toBe(0);
});
