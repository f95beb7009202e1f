import { EventEmitter } from 'node:events';
import type { ServerResponse } from 'node:http';
import { connect } from 'node:net';
import Database from 'better-sqlite3';
import { expect, onTestFinished, test, vi } from 'vitest';
import { openDocumentStore } from '#cloud/local/documents/store';
import type { WireWrite } from '#cloud/local/documents/types';
import { microsOfTime } from '#cloud/local/documents/values';
import { openDocuments } from '#cloud/local/documents/wire/openDocuments';
import { Session } from '#cloud/local/documents/wire/session';
import { listen } from '#cloud/local/http/listen';
import { type Guard, openGuard } from '#cloud/local/rules/guard';
import { worksHere } from '#cloud/local/rules/worksHere';
import type { SignedIn } from '#cloud/local/signedIn';
import { StatusError } from '#cloud/local/status';
import { type Plain, rulesText, wireFields } from '#cloud/rules/testRules';

const database = 'projects/p/databases/(default)';
const nameOf = (path: string) => `${database}/documents/${path}`;
const set = (path: string, n: number): WireWrite => ({
  update: { name: nameOf(path), fields: { n: { integerValue: String(n) } } },
});
const plusOne = (path: string): WireWrite => ({
  update: { name: nameOf(path) },
  updateMask: { fieldPaths: [] },
  updateTransforms: [{ fieldPath: 'n', increment: { integerValue: '1' } }],
});

/** Documents whose `n` is 0 are nobody's business, unless there are other rules. */
async function startDocuments(rules?: string) {
  const file = new Database(':memory:');
  const store = openDocumentStore(file);
  const judge = (path: string) => {
    const n = store.get(path)?.fields.n as { integerValue?: string } | undefined;
    if (n?.integerValue === '0') throw new StatusError('PERMISSION_DENIED', 'Not allowed.');
  };
  const guard: Guard = {
    read(path) {
      judge(path);
      return [];
    },
    query: () => [],
    write: (changes) => {
      for (const { path } of changes) judge(path);
    },
  };
  const judging = rules ? openGuard(store, rules) : guard;
  const identityOf = (uid: string) => ({ uid }) as SignedIn;
  const documents = openDocuments(store, judging, identityOf, 'secret');
  const server = await listen(documents.routes, { port: 0, host: '127.0.0.1' }, (token = '') =>
    worksHere(store, identityOf(token)),
  );
  onTestFinished(() => {
    documents.close();
    return server.close();
  });
  const numberAt = (path: string) => (store.get(path)?.fields.n as { integerValue: string })?.integerValue;
  const keptAnswers = () => file.prepare('select count(*) from answers').pluck().get();
  return { url: server.url, store, numberAt, keptAnswers };
}

type Numbered = [number, [Record<string, unknown>]];

/** The client's side of a channel, by hand: it polls, and chooses itself what it confirms. */
function openChannel(url: string, stream: 'Listen' | 'Write', ...messages: unknown[]) {
  return openChannelAs('', url, stream, ...messages);
}
async function openChannelAs(uid: string, url: string, stream: 'Listen' | 'Write', ...messages: unknown[]) {
  const address = `${url}/google.firestore.v1.Firestore/${stream}/channel?VER=8`;
  const bodyOf = (offset: number, all: unknown[], headers = '') => {
    const form = new URLSearchParams({ headers, count: String(all.length), ofs: String(offset) });
    for (const [index, message] of all.entries()) form.set(`req${index}___data__`, JSON.stringify(message));
    return form;
  };
  const framesOf = (text: string): Numbered[] => {
    const frames: Numbered[] = [];
    for (let rest = text; rest; ) {
      const end = rest.indexOf('\n') + 1;
      const length = Number(rest.slice(0, end));
      frames.push(...JSON.parse(rest.slice(end, end + length)));
      rest = rest.slice(end + length);
    }
    return frames;
  };
  const opened = await fetch(address, {
    method: 'POST',
    body: bodyOf(0, messages, uid && `Authorization: Bearer ${uid}`),
  });
  const id = opened.headers.get('x-http-session-id');
  const session = `${address}&SID=${id}`;
  return {
    session,
    send: (offset: number, ...more: unknown[]) =>
      fetch(`${session}&RID=1&AID=0`, { method: 'POST', body: bodyOf(offset, more) }),
    /** Everything after the confirmed number. */
    async read(confirmed = 0): Promise<unknown[]> {
      const answer = await fetch(`${session}&RID=rpc&TYPE=xmlhttp&CI=1&AID=${confirmed}`);
      return framesOf(await answer.text()).map(([, [message]]) => message);
    },
  };
}

test('messages count once and in their order, however they arrive', async () => {
  const { url, store, numberAt } = await startDocuments();
  store.commit([set('users/ali', 1)]);
  const channel = await openChannelAs('ali', url, 'Write', { database });
  await channel.send(2, { writes: [set('a/late', 2)] }, { writes: [plusOne('a/late')] });
  expect(numberAt('a/late')).toBeUndefined();
  await channel.send(1, { writes: [set('a/late', 7)] });
  expect(numberAt('a/late')).toBe('3');
  await channel.send(1, { writes: [set('a/late', 7)] }, { writes: [set('a/late', 2)] });
  expect(numberAt('a/late')).toBe('3');
  // Unconfirmed answers come again.
  expect(await channel.read()).toHaveLength(4);
  expect(await channel.read(1)).toHaveLength(3);
});

test('a refusal ends the stream: what follows it will come again on a new one', async () => {
  const { url, store, numberAt } = await startDocuments();
  store.commit([set('a/closed', 0)]);
  // Refused by the rules, by its form, and by a form that no client ever sends.
  const odd = { update: { name: nameOf('a/x') }, updateTransforms: 5 };
  const batches = [[plusOne('a/closed')], [{ update: { name: 'nowhere' } }], [odd], 'nonsense'];
  const log = vi.spyOn(console, 'error');
  for (const writes of batches) {
    const channel = await openChannel(url, 'Write', { database });
    await channel.send(1, { writes: [plusOne('a/open')] }, { writes }, { writes: [plusOne('a/open')] });
    const [, done, failure, ...more] = await channel.read();
    expect(done).toHaveProperty('commitTime');
    expect(failure).toMatchObject({
      error: { status: writes === batches[0] ? 'PERMISSION_DENIED' : 'INVALID_ARGUMENT' },
    });
    expect(more).toEqual([]);
  }
  expect(numberAt('a/open')).toBe('4');
  // Anybody could fill the disk with such lines.
  expect(log).not.toHaveBeenCalled();
  log.mockRestore();
});

test('a batch that comes again is known by its mark, or by its result', async () => {
  const { url, store, numberAt } = await startDocuments();
  store.commit([set('users/ali', 1)]);
  const mark = `_${'0'.repeat(32)}`;
  const marked = { ...plusOne('a/sum'), updateMask: { fieldPaths: [mark] } };
  const write = async (...writes: WireWrite[]) => {
    const channel = await openChannelAs('ali', url, 'Write', { database });
    await channel.send(1, { writes });
    return (await channel.read())[1];
  };
  const first = await write(marked);
  store.commit([set('b/other', 1)]);
  expect(await write(marked)).toEqual(first);
  expect(numberAt('a/sum')).toBe('1');

  // Without a mark two taps look alike, and both count.
  await write(plusOne('a/sum'));
  await write(plusOne('a/sum'));
  expect(numberAt('a/sum')).toBe('3');

  store.commit([set('a/light', 2)]);
  const on = await write(set('a/light', 1));
  expect(await write(set('a/light', 1))).toEqual(on);
  await write(set('a/light', 2));
  await write(set('a/light', 1));
  expect(numberAt('a/light')).toBe('1');

  // What is new is made once: a colleague has corrected it since.
  await write(set('a/job', 900));
  store.commit([set('a/job', 950)]);
  await write(set('a/job', 900));
  expect(numberAt('a/job')).toBe('950');

  // One mark is enough for all that was written with it.
  const again = { ...set('a/visit', 2), updateMask: { fieldPaths: ['n', `_${'1'.repeat(32)}`] } };
  store.commit([set('a/visit', 1)]);
  await write(set('a/done', 100), again);
  store.commit([set('a/done', 150), set('a/visit', 1)]);
  await write(set('a/done', 100), again);
  expect([numberAt('a/done'), numberAt('a/visit')]).toEqual(['150', '1']);

  // A setting is put back to what it was when somebody first chose it, also by a phone that sends no marks.
  const limit = (n: number) => ({ ...set('a/limit', n), updateMask: { fieldPaths: ['n'] } });
  for (const n of [50, 20, 50]) await write(limit(n));
  expect(numberAt('a/limit')).toBe('50');
});

test('batches that come again leave what the last of them wanted', async () => {
  const { url, store, numberAt } = await startDocuments();
  store.commit([set('users/ali', 1)]);
  const marked = { ...plusOne('a/paid'), updateMask: { fieldPaths: [`_${'0'.repeat(32)}`] } };
  const batches = [{ writes: [set('a/job', 1)] }, { writes: [set('a/job', 2), marked] }];
  for (let time = 0; time < 3; time++) {
    const channel = await openChannelAs('ali', url, 'Write', { database });
    await channel.send(1, ...batches);
    expect(numberAt('a/job')).toBe('2');
    expect(numberAt('a/paid')).toBe('1');
  }
});

test('a batch that comes again after others have gone on from there isn’t refused: it took effect', async () => {
  const onlyForward = `rules_version = '2'; service cloud.firestore { match /databases/{database}/documents { match /a/{id} {
    allow write: if resource == null || request.resource.data.n >= resource.data.n;
  } } }`;
  const { url, store, numberAt } = await startDocuments(onlyForward);
  store.commit([set('a/job', 0), set('users/ali', 1)]);
  for (let time = 0; time < 3; time++) {
    const channel = await openChannelAs('ali', url, 'Write', { database });
    await channel.send(1, { writes: [set('a/job', 1)] }, { writes: [set('a/job', 2)] });
    const done = { commitTime: expect.any(String) };
    expect(await channel.read()).toMatchObject([{}, done, done]);
    expect(numberAt('a/job')).toBe('2');
  }
  // After a full disk it has to come once more.
  const commit = store.commit.bind(store);
  vi.spyOn(store, 'commit')
    .mockImplementationOnce(commit)
    .mockImplementationOnce(() => {
      throw new StatusError('RESOURCE_EXHAUSTED', 'The disk is full.');
    });
  const full = await openChannelAs('ali', url, 'Write', { database });
  await full.send(1, { writes: [set('a/job', 1)] });
  expect((await full.read())[1]).toMatchObject({ error: { status: 'RESOURCE_EXHAUSTED' } });

  // What is asked for the first time is refused all the same.
  const channel = await openChannelAs('ali', url, 'Write', { database });
  await channel.send(1, { writes: [set('a/job', 0)] });
  expect((await channel.read())[1]).toMatchObject({ error: { status: 'PERMISSION_DENIED' } });
});

test('an answer is kept for who works here, until he has read it, and for nobody else', async () => {
  const { url, store, numberAt, keptAnswers } = await startDocuments();
  store.commit([set('users/veli', 1)]);
  const marked = { ...plusOne('a/paid'), updateMask: { fieldPaths: [`_${'0'.repeat(32)}`] } };
  const pay = async () => {
    const channel = await openChannelAs('veli', url, 'Write', { database });
    await channel.send(1, { writes: [marked] });
  };
  await pay();
  const dismissed = { name: nameOf('users/veli'), fields: { durdu: { booleanValue: true } } };
  store.commit([{ update: dismissed }]);
  for (let time = 0; time < 2; time++) {
    await pay();
    const stranger = await openChannel(url, 'Write', { database });
    const batches = Array.from({ length: 20 }, (_, n) => ({ writes: [{ verify: nameOf(`a/${n}`) }] }));
    await stranger.send(1, ...batches);
  }
  expect(numberAt('a/paid')).toBe('1');
  store.commit([set('a/x', 1)]);
  expect(keptAnswers()).toBe(1);
});

test('a stranger’s messages don’t wait for one that he never sends', async () => {
  const { url, numberAt } = await startDocuments();
  const channel = await openChannel(url, 'Write', { database });
  const [first, second] = [{ writes: [plusOne('a/x')] }, { writes: [plusOne('a/x')] }];
  expect((await channel.send(2, second)).status).toBe(429);
  await channel.send(1, first);
  expect(numberAt('a/x')).toBe('1');
  expect((await channel.send(2, second)).status).toBe(200);
  expect(numberAt('a/x')).toBe('2');
});

test('what strangers ask to follow is bounded for all of them together, until they leave', async () => {
  const { url, store } = await startDocuments();
  store.commit([set('a/x', 1), set('users/ali', 1)]);
  const follow = async (uid: string) => {
    const channel = await openChannelAs(uid, url, 'Listen', everything(2), 'x'.repeat(1_000_000));
    return { ...channel, first: (await channel.read())[0] };
  };
  const followed = { targetChange: { targetChangeType: 'ADD' } };
  const refused = { error: { status: 'RESOURCE_EXHAUSTED' } };
  const all = await Promise.all(['', 'newcomer', '', 'newcomer', '', '', '', ''].map(follow));
  for (const { first } of all) expect(first).toMatchObject(followed);
  expect((await follow('another')).first).toMatchObject(refused);
  expect((await all[0]!.send(2, 'x'.repeat(1_000_000))).status).toBe(429);
  expect((await follow('ali')).first).toMatchObject(followed);

  await fetch(`${all[0]!.session}&TYPE=terminate`, { method: 'POST' });
  expect((await follow('')).first).toMatchObject(followed);
});

test('nor do strangers fill the memory with streams on which they send nothing', async () => {
  const { url, store } = await startDocuments();
  store.commit([set('users/ali', 1)]);
  const { hostname, port } = new URL(url);
  const socket = connect(Number(port), hostname);
  const opening =
    'POST /google.firestore.v1.Firestore/Listen/channel HTTP/1.1\r\nHost: x\r\nContent-Length: 0\r\n';
  socket.write(`${`${opening}\r\n`.repeat(8999)}${opening}Connection: close\r\n\r\n`);
  let answers = '';
  for await (const part of socket) answers += part;
  expect(answers.match(/HTTP\/1.1 200/g)?.length).toBeLessThan(8500);
  expect(answers.match(/HTTP\/1.1 (200|429)/g)).toHaveLength(9000);
  expect(await (await openChannelAs('ali', url, 'Listen', everything(2))).read()).not.toEqual([]);
});

test('long requests are for who works here, not for everybody who signs in', async () => {
  const { url, store } = await startDocuments();
  const dismissed = { name: nameOf('users/veli'), fields: { durdu: { booleanValue: true } } };
  store.commit([set('users/ali', 1), { update: dismissed }]);
  const text = { stringValue: 'x'.repeat(600_000) };
  const writes = ['a/1', 'a/2'].map((path) => ({ update: { name: nameOf(path), fields: { text } } }));
  const answers = async (uid: string) => {
    const channel = await openChannelAs(uid, url, 'Write', { database });
    const headers = { ...(uid && { Authorization: `Bearer ${uid}` }) };
    const call = { method: 'POST', headers, body: JSON.stringify({ writes }) };
    return [
      (await channel.send(1, { writes })).status,
      (await fetch(`${url}/v1/${database}/documents:commit`, call)).status,
    ];
  };
  expect(await answers('ali')).toEqual([200, 200]);
  expect(await answers('newcomer')).toEqual([400, 400]);
  expect(await answers('veli')).toEqual([400, 400]);
  expect(await answers('')).toEqual([400, 400]);
});

test('numbers that no client would send do no harm', async () => {
  const { url, numberAt } = await startDocuments();
  const channel = await openChannel(url, 'Write', { database });
  for (const [index, confirmed] of [-1, 99, Number.NaN, 1e300].entries()) {
    const message = { writes: [plusOne('a/x')] };
    expect((await channel.send(-5, message)).status).toBe(200);
    expect((await channel.send(Number.NaN, message)).status).toBe(200);
    expect((await channel.send(1e9, message)).status).toBe(400);
    const answer = fetch(`${channel.session}&RID=rpc&CI=1&AID=${confirmed}`);
    await channel.send(index + 1, message);
    expect((await answer).status).toBe(200);
  }
  expect(numberAt('a/x')).toBe('4');
});

test('a client that the server doesn’t know starts afresh', async () => {
  const { url } = await startDocuments();
  const channel = await openChannel(url, 'Listen');
  expect((await fetch(`${channel.session}&TYPE=terminate`, { method: 'POST' })).status).toBe(200);
  const answer = await channel.send(0, {});
  expect(answer.status).toBe(400);
  expect((await answer.text()).indexOf('Unknown SID')).toBeGreaterThan(0);
});

test('an open answer speaks at once, and ends after a burst so that both sides can forget it', async () => {
  const { url, store } = await startDocuments();
  const channel = await openChannel(url, 'Listen');
  const answer = await fetch(`${channel.session}&RID=rpc&TYPE=xmlhttp&CI=0&AID=0`);
  const reader = answer.body!.pipeThrough(new TextDecoderStream()).getReader();
  expect((await reader.read()).value).toBe('14\n[[1,["noop"]]]');

  const text = 'ş'.repeat(300_000);
  store.commit([{ update: { name: nameOf('a/long'), fields: { text: { stringValue: text } } } }]);
  await channel.send(0, {
    database,
    addTarget: { targetId: 2, documents: { documents: [nameOf('a/long')] } },
  });
  let received = '';
  for (let part = await reader.read(); !part.done; part = await reader.read()) received += part.value;
  expect(received).toContain(text);
  expect(await channel.read(1)).toHaveLength(4);
});

test('who works here gets answers packed, and reads each change at once', async () => {
  const { url, store } = await startDocuments();
  store.commit([set('users/ali', 1), set('a/x', 1)]);
  const open = async (uid: string) => {
    const { session } = await openChannelAs(uid, url, 'Listen', everything(2));
    return fetch(`${session}&RID=rpc&TYPE=xmlhttp&CI=0&AID=0`);
  };
  expect((await open('')).headers.get('content-encoding')).toBeNull();
  const answer = await open('ali');
  expect(answer.headers.get('content-encoding')).toBe('gzip');
  const reader = answer.body!.pipeThrough(new TextDecoderStream()).getReader();
  for (const n of [1, 2, 3]) {
    if (n > 1) store.commit([set('a/x', n)]);
    let received = '';
    while (!received.includes(`"integerValue":"${n}"`)) received += (await reader.read()).value;
  }
  // After so much it ends, and its sum is right.
  const text = 'ş'.repeat(300_000);
  store.commit([
    { update: { name: nameOf('a/x'), fields: { n: { integerValue: '1' }, text: { stringValue: text } } } },
  ]);
  let rest = '';
  for (let part = await reader.read(); !part.done; part = await reader.read()) rest += part.value;
  expect(rest).toContain(text);
});

test('a page that fell asleep with an answer on its way is forgotten in the end', () => {
  const ended = vi.fn();
  const session = new Session(() => ({ receive() {}, end: ended }));
  const response = Object.assign(new EventEmitter(), { write: vi.fn(), end: vi.fn(), destroy: vi.fn() });
  session.attach(response as unknown as ServerResponse, true);
  const after = (minutes: number) => session.keepAlive(Date.now() + minutes * 60_000);
  expect([after(11), response.end.mock.calls.length, after(30), after(61)]).toEqual([true, 1, true, false]);
  session.drop();
  expect([ended.mock.calls.length, response.destroy.mock.calls.length]).toEqual([1, 1]);
});

test('a client that asks for long lists and doesn’t read them is ended, others are served', async () => {
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() });
  onTestFinished(() => void vi.useRealTimers());
  const { url, store } = await startDocuments();
  const text = { stringValue: 'x'.repeat(1_000_000) };
  for (let n = 0; n < 6; n++) {
    store.commit([{ update: { name: nameOf(`a/${n}`), fields: { n: { integerValue: '1' }, text } } }]);
  }
  store.commit([set('users/ali', 1)]);
  const lists = (from: number) => Array.from({ length: 20 }, (_, n) => everything(from + n));
  const channel = await openChannelAs('ali', url, 'Listen', ...lists(2));
  const [, , unread] = JSON.parse((await (await channel.send(20, ...lists(22))).text()).split('\n')[1]!);
  expect(unread).toBeLessThan(25_000_000);

  const { hostname, port } = new URL(url);
  const socket = connect(Number(port), hostname).on('error', () => {});
  onTestFinished(() => void socket.destroy());
  socket.write(`GET ${channel.session.slice(url.length)}&RID=rpc&CI=0&AID=0 HTTP/1.1\r\nHost: x\r\n\r\n`);
  const state = async () => (await channel.send(0)).status;
  expect(await state()).toBe(200);
  await vi.waitFor(
    async () => {
      vi.setSystemTime(Date.now() + 25_000);
      expect(await state()).toBe(400);
    },
    { timeout: 10_000, interval: 300 },
  );
  const other = await openChannel(url, 'Listen', everything(2));
  expect(await other.read()).not.toEqual([]);
});

test('who leaves so much unread that the memory is full waits alone, and all who aren’t signed in as one', async () => {
  // On a busy machine this takes longer than such clients are waited for.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() });
  onTestFinished(() => void vi.useRealTimers());
  const { url, store } = await startDocuments();
  const text = { stringValue: 'x'.repeat(1_000_000) };
  for (let n = 0; n < 4; n++) {
    store.commit([{ update: { name: nameOf(`b/${n}`), fields: { n: { integerValue: '1' }, text } } }]);
  }
  store.commit([set('a/x', 1), set('users/ali', 1)]);
  const isAnswered = async (uid: string, ...messages: unknown[]) => {
    const channel = await openChannelAs(uid, url, 'Listen', ...messages);
    const [, answers] = JSON.parse((await (await channel.send(messages.length)).text()).split('\n')[1]!);
    return answers > 0;
  };
  // One channel may leave these, and eight of them are too many.
  const lists = Array.from({ length: 5 }, (_, n) => everything(n + 2, { from: [{ collectionId: 'b' }] }));
  for (const uid of ['', 'ali', '', 'ali', '', 'ali', '', 'ali']) {
    expect(await isAnswered(uid, ...lists)).toBe(true);
  }
  const stranger = await openChannel(url, 'Listen', everything(2));
  expect(await stranger.read()).toMatchObject([{ error: { status: 'RESOURCE_EXHAUSTED' } }]);
  expect(await isAnswered('ali', everything(2))).toBe(false);
  expect(await isAnswered('veli', everything(2))).toBe(true);

  // It would come back with every answer.
  const channel = await openChannelAs('veli', url, 'Listen', { database: database + 'x'.repeat(100) });
  expect(await channel.read()).toMatchObject([{ error: { status: 'INVALID_ARGUMENT' } }]);
});

const everything = (targetId: number, more = {}) => ({
  database,
  addTarget: {
    targetId,
    query: {
      parent: `${database}/documents`,
      structuredQuery: {
        from: [{ collectionId: 'a' }],
        where: { fieldFilter: { field: { fieldPath: 'n' }, op: 'LESS_THAN', value: { integerValue: '5' } } },
        orderBy: [{ field: { fieldPath: 'n' } }, { field: { fieldPath: '__name__' } }],
        ...more,
      },
    },
  },
});

/** What a client would note of its messages: "+a/x" shown, "-a/x" gone, "ADD", "RESET" …, "=3" a count. */
function notes(messages: unknown[]): string[] {
  const path = (name: string) => name.slice(nameOf('').length);
  return messages.map((message) => {
    // biome-ignore lint/suspicious/noExplicitAny: four forms of message, told apart by their one key.
    const { targetChange, documentChange, documentDelete, filter } = message as any;
    if (targetChange) return targetChange.targetChangeType;
    if (filter) return `=${filter.count}`;
    if (documentDelete) return `-${path(documentDelete.document)}`;
    return `${documentChange.targetIds.length ? '+' : '-'}${path(documentChange.document.name)}`;
  });
}

test('each snapshot is newer than the last, also while nothing is written, and none tells of a list that was left', async () => {
  const { url, store } = await startDocuments();
  store.commit([set('a/x', 1)]);
  const listening = await openChannel(url, 'Listen', everything(2), everything(4));
  const messages = (await listening.read()) as { targetChange?: { [field: string]: string } }[];
  const times = messages
    .filter(({ targetChange }) => targetChange?.targetChangeType === 'NO_CHANGE')
    .map(({ targetChange }) => targetChange!.readTime!);
  expect(times).toHaveLength(2);
  expect(times[0]! < times[1]!).toBe(true);

  await listening.send(2, { removeTarget: 2 });
  expect(await listening.read(messages.length)).toHaveLength(1);
  store.commit([set('a/x', 2)]);
  const [change] = await listening.read(messages.length + 1);
  expect(change).toMatchObject({ documentChange: { targetIds: [4] } });
});

test('who comes back gets the news; where they can’t be told, everything anew', async () => {
  const { url, store } = await startDocuments();
  store.commit([set('a/stays', 1), set('a/goes', 1), set('a/leaves', 1), set('a/hides', 1)]);
  const first = await openChannel(url, 'Listen', everything(2));
  const messages = await first.read();
  expect(notes(messages).slice(-2)).toEqual(['CURRENT', 'NO_CHANGE']);
  const { resumeToken } = (messages.at(-1) as { targetChange: { resumeToken: string } }).targetChange;

  store.commit([{ delete: nameOf('a/goes') }, set('a/leaves', 9), set('a/comes', 1)]);
  const again = (since: string, more?: object) => {
    const request = everything(2, more);
    return { ...request, addTarget: { ...request.addTarget, resumeToken: since } };
  };
  const notesOf = async (message: unknown) => notes(await (await openChannel(url, 'Listen', message)).read());
  // A list with a limit had room all the time when what it has and what changed are no more.
  for (const more of [{}, { limit: 6 }]) {
    const news = await notesOf(again(resumeToken, more));
    expect(news.slice(1, 4).sort()).toEqual(['+a/comes', '-a/goes', '-a/leaves']);
    expect(news.slice(4)).toEqual(['CURRENT', '=3', 'NO_CHANGE']);
  }

  const anew = ['ADD', 'RESET', '+a/comes', '+a/hides', '+a/stays', 'CURRENT', 'NO_CHANGE'];
  const later = Buffer.from(String(store.time + 1)).toString('base64');
  expect(await notesOf(again(later))).toEqual(anew);
  expect(await notesOf(again(resumeToken, { limit: 5 }))).toEqual(anew);
});

test('what is taken over at once reaches open lists and documents, as if they had been away', async () => {
  const { url, store } = await startDocuments();
  store.commit([set('a/stays', 1), set('a/goes', 1), set('a/alone', 1), set('b/x', 1)]);
  const one = { database, addTarget: { targetId: 4, documents: { documents: [nameOf('a/alone')] } } };
  const channel = await openChannel(url, 'Listen', everything(2), one);
  const before = (await channel.read()).length;
  store.takeOver([[set('a/comes', 1)], [{ delete: nameOf('a/goes') }, { delete: nameOf('a/alone') }]]);
  const told = notes(await channel.read(before));
  expect(told.filter((note) => /a\//.test(note)).sort()).toEqual([
    '+a/comes',
    '-a/alone',
    '-a/alone',
    '-a/goes',
  ]);
  expect(told.filter((note) => !/a\//.test(note))).toEqual([
    'CURRENT',
    '=2',
    'NO_CHANGE',
    'CURRENT',
    'NO_CHANGE',
  ]);
  store.commit([set('a/later', 1)]);
  expect(notes(await channel.read(before + told.length))).toEqual(['+a/later', 'NO_CHANGE']);
});

test('only who is signed in, and brings a token of ours, shows that a backup was restored', async () => {
  const { url, store } = await startDocuments();
  const recognise = vi.spyOn(store, 'recognise');
  const since = async (uid: string, resumeToken: string) => {
    const { addTarget } = everything(2);
    const channel = await openChannelAs(uid, url, 'Listen', {
      database,
      addTarget: { ...addTarget, resumeToken },
    });
    return (await channel.read()).at(-1) as { targetChange: { resumeToken: string } };
  };
  const madeUp = Buffer.from(String(store.time - 1)).toString('base64');
  const { resumeToken } = (await since('ali', madeUp)).targetChange;
  const changed = Buffer.from(resumeToken, 'base64')
    .toString()
    .replace(/^\d+/, String(store.time - 1));
  await since('ali', Buffer.from(changed).toString('base64'));
  await since('', resumeToken);
  expect(recognise).not.toHaveBeenCalled();
  await since('ali', resumeToken);
  expect(recognise).toHaveBeenCalledWith(store.time);
});

test('a list ends as soon as the right to it does, on whatever document that hangs', async () => {
  const { url, store } = await startDocuments(rulesText('firestore.rules'));
  const put = (path: string, fields: Plain) =>
    store.commit([{ update: { name: nameOf(path), fields: wireFields(fields) } }]);
  put('users/b', { rol: 'usta', isletme: true, ekip: { u: {} } });
  put('users/u', { rol: 'calisan', isletmeUid: 'b', departmanlar: ['usta'] });
  put('users/b/ekipAraclari/1', { uyeler: ['u'] });
  put('users/b/malzemeTalepleri/t', { tasiyici: 'arac_1' });
  const where = {
    fieldFilter: { field: { fieldPath: 'tasiyici' }, op: 'EQUAL', value: { stringValue: 'arac_1' } },
  };
  const query = {
    parent: nameOf('users/b'),
    structuredQuery: { from: [{ collectionId: 'malzemeTalepleri' }], where },
  };
  const channel = await openChannelAs('u', url, 'Listen', { database, addTarget: { targetId: 2, query } });
  const before = await channel.read();
  expect(notes(before)).toEqual(['ADD', '+users/b/malzemeTalepleri/t', 'CURRENT', 'NO_CHANGE']);
  put('users/b/ekipAraclari/1', { uyeler: ['x'] });
  put('users/b/malzemeTalepleri/t', { tasiyici: 'arac_1', durum: 'teslim' });
  expect(await channel.read(before.length)).toMatchObject([
    { targetChange: { targetChangeType: 'REMOVE', cause: { code: 7 } } },
  ]);
});

test('commits that follow each other closely are told as one, each document as it is after them', async () => {
  const { url, store } = await startDocuments();
  store.commit([set('a/old', 1)]);
  const channel = await openChannel(url, 'Listen', everything(2));
  const before = (await channel.read()).length;
  // Told at once, if nothing was told a moment ago.
  store.commit([set('a/first', 1)]);
  store.commit([set('a/x', 1), set('a/gone', 1)]);
  store.commit([set('a/x', 2)]);
  store.commit([{ delete: nameOf('a/gone') }, { delete: nameOf('a/old') }]);
  await vi.waitFor(async () => expect(notes(await channel.read(before))).toContain('-a/old'));
  const told = notes(await channel.read(before));
  expect(told.filter((note) => !/first|NO_CHANGE/.test(note))).toEqual(['-a/old', '+a/x']);
  expect(told.filter((note) => note === 'NO_CHANGE').length).toBeLessThan(3);
});

test('a document that somebody may no longer see leaves his list without its content, and can come back unchanged', async () => {
  const { url, store } = await startDocuments();
  store.commit([set('a/x', 6), set('a/y', 1)]);
  const where = {
    fieldFilter: { field: { fieldPath: 'n' }, op: 'GREATER_THAN', value: { integerValue: '0' } },
  };
  const channel = await openChannel(url, 'Listen', everything(2, { where }));
  const before = (await channel.read()).length;
  store.commit([set('a/x', 0)]);
  store.commit([set('b/elsewhere', 1)]);
  const told = await channel.read(before);
  expect(notes(told)).toEqual(['-a/x', 'NO_CHANGE']);
  // A client takes only what is newer than its mark that the document is gone.
  const { documentDelete } = told[0] as { documentDelete: { readTime: string } };
  expect(microsOfTime(documentDelete.readTime)).toBeLessThan(store.get('a/x')!.updateTime);
});

test('a query that makes no sense fails alone', async () => {
  const { url } = await startDocuments();
  const broken = [
    { database, addTarget: { targetId: 4 } },
    { database, addTarget: { targetId: 4, documents: {} } },
    { database, addTarget: { targetId: 4, documents: { documents: [7] } } },
    { database, addTarget: { targetId: 4, query: { parent: 'x', structuredQuery: {} } } },
    everything(4, { from: 'a' }),
    everything(4, { where: { fieldFilter: {} } }),
    everything(4, { orderBy: [{ field: { fieldPath: '`' } }] }),
  ];
  const log = vi.spyOn(console, 'error');
  for (const message of broken) {
    const channel = await openChannel(url, 'Listen', message, everything(2));
    const [refusal, ...rest] = await channel.read();
    expect(refusal, JSON.stringify(message)).toMatchObject({
      targetChange: { targetChangeType: 'REMOVE', targetIds: [4], cause: { code: 3 } },
    });
    expect(notes(rest)).toEqual(['ADD', 'CURRENT', 'NO_CHANGE']);
  }
  expect(log).not.toHaveBeenCalled();
  log.mockRestore();
});
