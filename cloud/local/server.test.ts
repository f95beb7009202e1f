import { copyFileSync, mkdtempSync, readdirSync, renameSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test, vi } from 'vitest';
import { openDatabaseFile } from '#cloud/local/databaseFile';
import { openFileStore } from '#cloud/local/files/fileStore';
import { startServer } from '#cloud/local/server';

async function start() {
  const dataDir = mkdtempSync(join(tmpdir(), 'server-'));
  const server = await startServer({ port: 0, host: '127.0.0.1', dataDir });
  onTestFinished(async () => {
    await server.close();
    rmSync(dataDir, { recursive: true });
  });
  return server;
}

async function signIn({ url, accounts }: Awaited<ReturnType<typeof start>>): Promise<string> {
  await accounts.createUser({ uid: 'patron', email: 'patron@example.com', password: 'gizli123' });
  const answer = await fetch(`${url}/identitytoolkit.googleapis.com/v1/accounts:signInWithPassword`, {
    method: 'POST',
    body: JSON.stringify({ email: 'patron@example.com', password: 'gizli123' }),
  });
  const { idToken } = (await answer.json()) as { idToken: string };
  return idToken;
}

const documents = '/v1/projects/ortafel/databases/(default)/documents';
const name = (path: string) => `projects/ortafel/databases/(default)/documents/${path}`;
const nested = (levels: number) => `${'{"mapValue":{"fields":{"a":'.repeat(levels)}{}${'}}}'.repeat(levels)}`;

test('whatever a stranger sends, he is refused and everybody else is served', async () => {
  const server = await start();
  const { url } = server;
  const idToken = await signIn(server);
  const ask = (method: string, body: string, token = idToken) =>
    fetch(`${url}${documents}:${method}`, {
      method: 'POST',
      body,
      headers: token ? { authorization: `Bearer ${token}` } : {},
    });
  const own = JSON.stringify({ documents: Array(1000).fill(name('users/patron')) });
  const write = (value: string, path = 'users/patron') =>
    `{"writes":[{"update":{"name":${JSON.stringify(name(path))},"fields":{"a":${value}}}}]}`;
  const [head, claims, signature] = idToken.split('.');
  const forged = Buffer.from(JSON.stringify({ sub: 'patron', exp: 9e9 })).toString('base64url');
  const unsigned = Buffer.from('{"alg":"none","typ":"JWT"}').toString('base64url');

  const attempts: [string, number, Promise<Response>][] = [
    ['broken JSON', 400, ask('commit', '{"writes":[')],
    ['no object', 400, ask('commit', '"x"')],
    ['too large', 400, ask('commit', write(`{"stringValue":"${'x'.repeat(11_000_000)}"}`))],
    ['a document over its limit', 400, ask('commit', write(`{"stringValue":"${'x'.repeat(2_000_000)}"}`))],
    ['a million maps', 400, ask('commit', write(nested(300_000)))],
    ['no value', 400, ask('commit', write('{"integerValue":"1e9"}'))],
    ['a reserved name', 400, ask('commit', write('{}', '__proto__/x'))],
    ['half a name', 400, ask('batchGet', '{"documents":["users/patron"]}')],
    ['no list', 400, ask('batchGet', '{"documents":7}')],
    ['no query', 400, ask('runQuery', '{}')],
    ['no aggregation', 400, ask('runAggregationQuery', '{}')],
    ['an unknown call', 501, ask('constructor', '{}')],
    ['nobody', 403, ask('batchGet', own, '')],
    ['a foreign signature', 401, ask('batchGet', own, `${head}.${forged}.${signature}`)],
    ['no signature', 401, ask('batchGet', own, `${unsigned}.${claims}.`)],
    ['no token at all', 401, ask('batchGet', own, 'x')],
  ];
  const answers = await Promise.all(attempts.map(async ([what, , answer]) => [what, (await answer).status]));
  expect(answers).toEqual(attempts.map(([what, status]) => [what, status]));
  // Once, however often he asks for it: with a logo it is long.
  expect(await (await ask('batchGet', own)).json()).toEqual([
    expect.objectContaining({ missing: name('users/patron') }),
  ]);
});

test('a stranger can’t find out which documents exist', async () => {
  const { url, store } = await start();
  const path = 'users/patron/musteriler/var';
  store.commit([{ update: { name: name(path), fields: {} } }]);
  const answers = (write: (name: string) => object) =>
    Promise.all(
      [path, 'users/patron/musteriler/yok'].map(async (one) => {
        const body = JSON.stringify({ writes: [write(name(one))] });
        const answer = await fetch(`${url}${documents}:commit`, { method: 'POST', body });
        return (await answer.text()).replace(one, '');
      }),
    );
  const updateTime = '2026-12-30T09:00:00Z';
  for (const currentDocument of [undefined, { exists: true }, { exists: false }, { updateTime }]) {
    const kinds = [
      (name: string) => ({ update: { name }, currentDocument }),
      (name: string) => ({ delete: name, currentDocument }),
      (name: string) => ({ verify: name, currentDocument }),
    ];
    for (const kind of kinds) {
      const [existing, missing] = await answers(kind);
      expect(existing).toContain('PERMISSION_DENIED');
      expect(missing).toBe(existing);
    }
  }
});

test('what would keep the server busy for minutes is refused before it is worked out', async () => {
  const server = await start();
  const { url, store } = server;
  const headers = { authorization: `Bearer ${await signIn(server)}` };
  // Strangers send nothing long to begin with.
  store.commit([{ update: { name: name('users/patron'), fields: {} } }]);
  const many = <T>(count: number, what: T): T[] => Array(count).fill(what);
  const nothing = { nullValue: null };
  const field = { fieldPath: 'a' };
  const filters = many(16_000, { fieldFilter: { field, op: 'EQUAL', value: nothing } });
  const query = (more: object) => ({ structuredQuery: { from: [{ collectionId: 'kasa' }], ...more } });
  const update = { name: name('users/patron') };
  const long = { ...update, fields: { a: { arrayValue: { values: many(50_000, nothing) } } } };
  const foreign = { name: name('users/baska') };
  const wide = { ...foreign, fields: Object.fromEntries(many(50_000, 0).map((_, i) => [`a${i}`, nothing])) };
  const taken = { fieldPath: 'a', removeAllFromArray: { values: many(50_000, { booleanValue: true }) } };

  const requests: [string, string, object, number][] = [
    ['filters', 'runQuery', query({ where: { compositeFilter: { op: 'AND', filters } } }), 400],
    ['orders', 'runQuery', query({ orderBy: many(50_000, { field }) }), 400],
    ['names', 'batchGet', { documents: many(100_000, name('ayarlar/surum')) }, 400],
    ['writes', 'commit', { writes: many(100_000, { update }) }, 400],
    [
      'values of a list',
      'commit',
      { writes: [{ update: long }, { update, updateTransforms: [taken] }] },
      400,
    ],
    [
      'changes',
      'commit',
      { writes: [{ update: wide }, ...many(1_000, { update: foreign, updateMask: {} })] },
      403,
    ],
  ];
  for (const [what, method, body, status] of requests) {
    const request = { method: 'POST', headers, body: JSON.stringify(body) };
    const [answer, other] = await Promise.all([
      fetch(`${url}${documents}:${method}`, request),
      fetch(`${url}/saglik`),
    ]);
    expect([answer.status, other.status], what).toEqual([status, 204]);
  }
});

test('a folder in use and a port in use are told in one sentence', async () => {
  const dataDir = mkdtempSync(join(tmpdir(), 'server-'));
  const other = mkdtempSync(join(tmpdir(), 'server-'));
  const server = await startServer({ port: 0, host: '127.0.0.1', dataDir });
  const port = Number(new URL(server.url).port);
  await expect(startServer({ port: 0, host: '127.0.0.1', dataDir })).rejects.toThrow(
    'another server is using it',
  );
  await expect(startServer({ port, host: '127.0.0.1', dataDir: other })).rejects.toThrow(
    `Port ${port} is taken`,
  );
  await server.close();
  // Both are free again.
  await (await startServer({ port, host: '127.0.0.1', dataDir })).close();
  for (const folder of [dataDir, other]) rmSync(folder, { recursive: true });
});

test('photos and backups outlive a database file that was exchanged or moved away', async () => {
  const dataDir = mkdtempSync(join(tmpdir(), 'server-'));
  onTestFinished(() => rmSync(dataDir, { recursive: true }));
  const [database, kept, files] = ['ortafel.sqlite', 'kept', 'files'].map((name) => join(dataDir, name));
  const start = () => startServer({ port: 0, host: '127.0.0.1', dataDir });
  await (await start()).close();
  copyFileSync(database!, kept!);

  const file = openDatabaseFile(dataDir);
  const upload = { headers: { contentType: 'application/gzip' }, metadata: {} };
  await openFileStore(file, files!, Date.now).put('yedekler/patron/1.json.gz', Buffer.from('x'), upload);
  file.close();

  renameSync(database!, `${database}.damaged`);
  await expect(start()).rejects.toThrow('database file ortafel.sqlite is missing. Put that file back');
  expect(readdirSync(files!)).toHaveLength(1);

  renameSync(kept!, database!);
  const told = vi.spyOn(console, 'warn').mockImplementation(() => {});
  await (await start()).close();
  expect(told).toHaveBeenCalledWith(expect.stringContaining('1 of the photos and backups'));
  told.mockRestore();
  expect(readdirSync(files!)).toHaveLength(1);
});
