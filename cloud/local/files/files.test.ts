import { mkdtempSync, readdirSync, rmSync } from 'node:fs';
import { connect } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import Database from 'better-sqlite3';
import type { getStorage } from 'firebase-admin/storage';
import { afterAll, beforeAll, beforeEach, describe, expect, expectTypeOf, test, vi } from 'vitest';
import type { Files } from '#cloud/functions/cloud';
import { openFileStore } from '#cloud/local/files/fileStore';
import { openFiles } from '#cloud/local/files/openFiles';
import { listen } from '#cloud/local/http/listen';
import type { FileGuard } from '#cloud/local/rules/fileGuard';
import type { SignedIn } from '#cloud/local/signedIn';
import { StatusError } from '#cloud/local/status';

/** Everybody signed in reads; only pictures of up to a million bytes come in, and nobody takes another's place. */
const guard: FileGuard = {
  read: (_path, by) => allow(by !== undefined),
  list: (_prefix, by) => allow(by !== undefined),
  write: (_path, by, file, existing) =>
    allow(
      file.contentType === 'image/jpeg' &&
        file.size <= 1_000_000 &&
        file.metadata.yukleyen === by?.uid &&
        (!existing || existing.metadata.yukleyen === by?.uid),
    ),
  delete: (_path, by, existing) => allow(existing?.metadata.yukleyen === by?.uid),
};
function allow(allowed: boolean) {
  if (!allowed) throw new StatusError('PERMISSION_DENIED', 'No.');
}
const verifyToken = (uid: string) => (uid === 'expired' ? undefined : ({ uid } as SignedIn));

let now = Date.UTC(2026, 11, 30, 9);
const folder = mkdtempSync(join(tmpdir(), 'files-'));
const database = new Database(':memory:');
const open = () => openFiles(database, folder, guard, verifyToken, () => now);
const service = open();
let server: Awaited<ReturnType<typeof listen>>;
let files: Files;
beforeAll(async () => {
  server = await listen([service.route], { port: 0, host: '127.0.0.1' });
  files = service.filesAt(server.url);
});
beforeEach(() => files.deleteFiles({ prefix: '' }));
afterAll(async () => {
  await server.close();
  rmSync(folder, { recursive: true });
});

const addressOf = (name: string) => `${server.url}/v0/b/any/o/${encodeURIComponent(name)}`;
const as = (uid: string) => ({ authorization: `Firebase ${uid}` });
function upload(name: string, content: string | Buffer, by = 'ali', told: object = {}) {
  const metadata = { contentType: 'image/jpeg', metadata: { yukleyen: by }, ...told };
  const head = `--x\r\nContent-Type: application/json\r\n\r\n${JSON.stringify(metadata)}\r\n--x\r\n\r\n`;
  return fetch(`${server.url}/v0/b/any/o?name=${encodeURIComponent(name)}`, {
    method: 'POST',
    headers: { ...as(by), 'content-type': 'multipart/related; boundary=x' },
    body: Buffer.concat([Buffer.from(head), Buffer.from(content), Buffer.from('\r\n--x--')]),
  });
}
const read = (name: string, headers: Record<string, string> = as('ali')) =>
  fetch(`${addressOf(name)}?alt=media`, { headers });

test('strange names are only names', async () => {
  const names = [
    '../../secret',
    '/etc/passwd',
    'a/../b',
    'Şube çatısı %2F & co?.jpg',
    '~',
    "x' OR 1=1 --",
    '\\..\\x',
  ];
  for (const name of names) {
    expect((await upload(name, name)).status, name).toBe(200);
    expect(await (await read(name)).text()).toBe(name);
  }
  expect(readdirSync(folder)).toHaveLength(names.length);
  for (const bytes of readdirSync(folder)) expect(bytes).toMatch(/^[0-9a-f-]{36}$/);
  expect((await upload('', 'x')).status).toBe(400);
  expect((await upload('x'.repeat(1025), 'x')).status).toBe(400);
  expect((await fetch(`${server.url}/v0/b/any/o/%E0%A4%A`)).status).toBe(400);
});

test.each([
  [undefined, 200, '0123456789', null],
  ['bytes=2-4', 206, '234', 'bytes 2-4/10'],
  ['bytes=7-', 206, '789', 'bytes 7-9/10'],
  ['bytes=-3', 206, '789', 'bytes 7-9/10'],
  ['bytes=8-99', 206, '89', 'bytes 8-9/10'],
  ['bytes=10-', 416, '', 'bytes */10'],
  ['bytes=4-2', 200, '0123456789', null],
  ['lines=1-2', 200, '0123456789', null],
])('the range %s is answered with %i "%s"', async (range, status, text, told) => {
  await upload('a.jpg', '0123456789');
  const response = await read('a.jpg', { ...as('ali'), ...(range && { range }) });
  expect([response.status, await response.text()]).toEqual([status, text]);
  expect(response.headers.get('content-range')).toBe(told);
});

test('rules decide, and a refused upload leaves nothing', async () => {
  expect((await upload('a.jpg', 'mine')).status).toBe(200);
  expect((await upload('a.jpg', 'stolen', 'veli')).status).toBe(403);
  expect((await upload('b.jpg', 'x', 'ali', { metadata: { yukleyen: 'veli' } })).status).toBe(403);
  expect((await upload('b.jpg', '<script>', 'ali', { contentType: 'text/html' })).status).toBe(403);
  expect((await upload('b.jpg', Buffer.alloc(1_000_001))).status).toBe(403);
  expect((await upload('b.jpg', 'x', 'expired')).status).toBe(401);
  expect((await upload('b.jpg', 'x', 'ali', { md5Hash: 'AAAA' })).status).toBe(400);
  expect((await upload('b.jpg', 'x', 'ali', { contentDisposition: 'a\r\nSet-Cookie: b' })).status).toBe(400);
  expect((await read('a.jpg', {})).status).toBe(403);
  expect((await read('b.jpg')).status).toBe(404);
  expect(await (await read('a.jpg')).text()).toBe('mine');
  expect((await fetch(addressOf('a.jpg'), { method: 'DELETE', headers: as('veli') })).status).toBe(403);
  expect(readdirSync(folder)).toHaveLength(1);
});

test('of two uploads for one name at the same time only the first is taken', async () => {
  const answers = await Promise.all([upload('a.jpg', 'ali'), upload('a.jpg', 'veli', 'veli')]);
  expect(answers.map((answer) => answer.status).sort()).toEqual([200, 403]);
  expect(readdirSync(folder)).toHaveLength(1);
});

describe('an upload in pieces', () => {
  const command = (address: string, what: string, offset = 0, body = '') =>
    fetch(address, {
      method: 'POST',
      headers: { 'x-goog-upload-command': what, 'x-goog-upload-offset': String(offset) },
      body,
    });
  async function start(size: number, name = 'a.jpg') {
    const response = await fetch(`${server.url}/v0/b/any/o?name=${name}`, {
      method: 'POST',
      headers: {
        ...as('ali'),
        'x-goog-upload-protocol': 'resumable',
        'x-goog-upload-command': 'start',
        'x-goog-upload-header-content-length': String(size),
      },
      body: JSON.stringify({ contentType: 'image/jpeg', metadata: { yukleyen: 'ali' } }),
    });
    return { status: response.status, address: response.headers.get('x-goog-upload-url') ?? '' };
  }

  test('goes on where it stopped, and tells a late asker that it is done', async () => {
    const { address } = await start(10);
    await command(address, 'upload', 0, '01234');
    expect((await command(address, 'upload', 0, '01234')).status, 'sent again').toBe(400);
    expect((await command(address, 'finalize')).status, 'too early').toBe(400);
    const asked = await command(address, 'query');
    expect(asked.headers.get('x-goog-upload-size-received')).toBe('5');
    expect(asked.headers.get('x-goog-upload-status')).toBe('active');
    expect(readdirSync(folder)).toEqual([]);
    expect((await command(address, 'upload, finalize', 5, '56789')).status).toBe(200);
    expect(await (await read('a.jpg')).text()).toBe('0123456789');
    expect((await command(address, 'query')).headers.get('x-goog-upload-status')).toBe('final');
  });

  test('is refused at its start when it will be too large, and forgotten after an hour', async () => {
    expect((await start(1_000_001)).status).toBe(403);
    expect((await start(Number.NaN)).status).toBe(400);
    const { address } = await start(2);
    expect((await command(address, 'upload', 0, 'more than told')).status).toBe(400);
    now += 61 * 60_000;
    await start(2);
    expect((await command(address, 'upload', 0, 'xx')).status).toBe(404);
  });
});

test('an upload that breaks off leaves nothing', async () => {
  const socket = connect(Number(new URL(server.url).port), '127.0.0.1');
  const lines = [
    'POST /v0/b/any/o?name=a.jpg HTTP/1.1',
    'Host: x',
    'Authorization: Firebase ali',
    'Content-Type: multipart/related; boundary=x',
    'Content-Length: 1000',
  ];
  await new Promise((written) => socket.write(`${lines.join('\r\n')}\r\n\r\n--x\r\n\r\n{}`, written));
  socket.destroy();
  await vi.waitFor(async () => expect((await read('a.jpg')).status).toBe(404));
  expect(readdirSync(folder)).toEqual([]);
});

test('a start clears away what a crash left of an upload, and nothing else', async () => {
  const store = openFileStore(database, folder, () => now);
  const upload = { headers: { contentType: 'image/jpeg' }, metadata: {} };
  const crashed = store.put('b.jpg', Buffer.from('half written'), upload, () => {
    expect(readdirSync(folder)).toHaveLength(1);
    open();
    throw new Error('crash');
  });
  await expect(crashed).rejects.toThrow('crash');
  expect(readdirSync(folder)).toEqual([]);
});

describe('functions', () => {
  test('keep, list, read and delete files past the rules', async () => {
    const invoice = files.file('users/ali/faturalar/1.xml');
    expect(await invoice.exists()).toEqual([false]);
    await expect(invoice.download()).rejects.toMatchObject({ code: 404 });
    await expect(invoice.delete()).rejects.toMatchObject({ code: 404 });
    await invoice.delete({ ignoreNotFound: true });

    await invoice.save('<fatura/>', { contentType: 'application/xml' });
    await files.file('users/ali2/1').save('other', { contentType: 'text/plain' });
    const [found] = await files.getFiles({ prefix: 'users/ali/' });
    expect(found).toMatchObject([
      {
        name: invoice.name,
        metadata: { size: 9, contentType: 'application/xml', timeCreated: new Date(now).toISOString() },
      },
    ]);
    await files.deleteFiles({ prefix: 'users/ali/' });
    expect(await invoice.exists()).toEqual([false]);
    expect(await files.file('users/ali2/1').exists()).toEqual([true]);
  });

  test('make links that open one file for a while, without a sign-in and without its scripts', async () => {
    const [invoice, other] = [files.file('faturalar/1 ç.xml'), files.file('faturalar/2.xml')];
    for (const file of [invoice, other]) await file.save('<fatura/>', { contentType: 'application/xml' });
    const [link] = await invoice.getSignedUrl({ action: 'read', expires: new Date(now + 600_000) });
    const opened = await fetch(link);
    expect(await opened.text()).toBe('<fatura/>');
    expect(opened.headers.get('content-type')).toBe('application/xml');
    expect(opened.headers.get('content-security-policy')).toBe("script-src 'none'");
    expect((await fetch(addressOf(other.name) + new URL(link).search)).status).toBe(403);
    now += 600_000;
    expect((await fetch(link)).status).toBe(403);

    const pdf = files.file('faturalar/3.pdf');
    await pdf.save('%PDF', { contentType: 'application/pdf' });
    const [shown] = await pdf.getSignedUrl({ action: 'read', expires: new Date(now + 1000) });
    expect(
      (await fetch(shown)).headers.get('content-security-policy'),
      'browsers show no PDF then',
    ).toBeNull();
  });

  test('find the same in the hosted cloud', () => {
    type HostedBucket = ReturnType<ReturnType<typeof getStorage>['bucket']>;
    expectTypeOf<HostedBucket>().toExtend<Files>();
  });
});
