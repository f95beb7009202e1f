import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { request } from 'node:http';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test, vi } from 'vitest';
import { addressesOf } from '#cloud/local/http/addresses';
import { applicationRoute } from '#cloud/local/http/application';
import { healthRoute } from '#cloud/local/http/health';
import { listen } from '#cloud/local/http/listen';
import { isWelcome } from '#cloud/local/http/origins';
import type { Route } from '#cloud/local/http/route';
import { limits } from '#cloud/local/limits';
import { StatusError } from '#cloud/local/status';

async function start(...routes: Route[]) {
  const server = await listen(routes, { port: 0, host: '127.0.0.1' });
  onTestFinished(server.close);
  return server;
}

/** As it stands: `fetch` would tidy up the address. */
const rawStatus = (url: string, path: string, headers = {}) =>
  new Promise<number | undefined>((resolve, reject) => {
    const { hostname, port } = new URL(url);
    request({ hostname, port, path, headers }, (answer) => resolve(answer.resume().statusCode))
      .on('error', reject)
      .end();
  });

test('only pages of this server, this machine and the packed application may speak with it', () => {
  const welcome = [
    'http://192.168.1.5:4000',
    'http://localhost:5173',
    'http://127.0.0.1',
    'https://localhost',
  ];
  const strange = [
    'http://192.168.1.6:4000',
    'http://localhost.evil.example',
    'null',
    '',
    'file://',
    'ftp://localhost',
  ];
  const allowed = (origin: string) => isWelcome(origin, '192.168.1.5');
  expect([...welcome, 'capacitor://localhost'].filter((one) => !allowed(one))).toEqual([]);
  expect(strange.filter(allowed)).toEqual([]);
});

test('a stranger’s name that was pointed at this machine opens nothing', async () => {
  vi.stubEnv('VITE_WEB_ADDRESS', 'https://servis.example.com/');
  onTestFinished(() => void vi.unstubAllEnvs());
  const { url } = await start(healthRoute);
  const statusAt = (host: string) => rawStatus(url, '/saglik', { host, origin: `http://${host}` });
  for (const own of [
    '192.168.1.5:4000',
    '[::1]:4000',
    'buro-pc',
    'servis.local:4000',
    'servis.example.com',
  ]) {
    expect(await statusAt(own), own).toBe(204);
  }
  for (const strange of [
    'evil.example:4000',
    'servis.example.com.evil.example',
    '192.168.1.5.evil.example',
  ]) {
    expect(await statusAt(strange), strange).toBe(403);
  }
});

test('a welcome page hears errors too, a strange one nothing', async () => {
  const { url } = await start(healthRoute);
  const ask = (origin: string, path = '/saglik', method = 'GET') =>
    fetch(url + path, { method, headers: { origin } });
  const credentials = 'access-control-allow-credentials';
  for (const [path, status] of [
    ['/saglik', 204],
    ['/nowhere', 404],
  ] as const) {
    const { headers, status: got } = await ask('http://localhost:1', path);
    expect([got, headers.get('access-control-allow-origin'), headers.get(credentials)]).toEqual([
      status,
      'http://localhost:1',
      'true',
    ]);
  }
  const preflight = await ask('http://localhost:1', '/x', 'OPTIONS');
  expect([preflight.status, preflight.headers.get('access-control-allow-methods')]).toEqual([
    204,
    expect.stringContaining('PATCH'),
  ]);
  const refused = await ask('http://evil.example');
  expect([
    refused.status,
    refused.headers.get('access-control-allow-origin'),
    refused.headers.get(credentials),
  ]).toEqual([403, null, null]);
});

test('behind a proxy that adds TLS, links keep it and devices stay apart', async () => {
  const { url } = await start(async (exchange) => {
    exchange.sendJson([exchange.url.origin, exchange.device]);
    return true;
  });
  const seen = async (headers: HeadersInit) => (await fetch(url, { headers })).json();
  expect(await seen({})).toEqual([url, '127.0.0.1']);
  // What the asking device itself claims stands in front of what the proxy adds.
  const forwarded = { 'x-forwarded-proto': 'https', 'x-forwarded-for': '10.0.0.1, 203.0.113.7' };
  expect(await seen(forwarded)).toEqual([url.replace('http:', 'https:'), '203.0.113.7']);
});

test('long answers go packed to who works here and can unpack them', async () => {
  const list = (length: number) => Array(length).fill('Kombi bakımı');
  const route: Route = async (exchange) => {
    exchange.sendJson(list(Number(exchange.url.searchParams.get('length'))));
    return true;
  };
  const server = await listen([route], { port: 0, host: '127.0.0.1' }, (token) => token === 'ali');
  onTestFinished(server.close);
  const encodingOf = async (length: number, token: string, accepted = 'gzip, deflate, br') => {
    const headers = { authorization: `Bearer ${token}`, 'accept-encoding': accepted };
    const answer = await fetch(`${server.url}?length=${length}`, { headers });
    expect(await answer.json()).toEqual(list(length));
    expect(answer.headers.get('vary')).toBe('Origin, Accept-Encoding');
    return answer.headers.get('content-encoding');
  };
  expect(await encodingOf(1000, 'ali')).toBe('gzip');
  expect(await encodingOf(10, 'ali')).toBeNull();
  expect(await encodingOf(1000, 'ali', 'identity')).toBeNull();
  expect(await encodingOf(1000, 'stranger')).toBeNull();
});

test('a request that fails harms no other, and says no more than it should', async () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  const { url } = await start(healthRoute, async (exchange) => {
    if (exchange.url.pathname === '/crash') throw new Error('secret');
    if (exchange.url.pathname === '/late') {
      exchange.outgoing.write('half');
      throw new Error('too late');
    }
    if (exchange.url.pathname === '/refuse') throw new StatusError('PERMISSION_DENIED', 'Hayır.', { kod: 1 });
    exchange.sendJson(await exchange.json(100));
    return true;
  });
  const post = async (path: string, body?: string) => {
    const answer = await fetch(url + path, { method: 'POST', ...(body && { body }) });
    return [answer.status, await answer.text()];
  };
  expect(await post('/crash')).toEqual([500, expect.not.stringContaining('secret')]);
  expect(log).toHaveBeenCalledWith('POST /crash failed:', expect.any(Error));
  await expect(post('/late')).rejects.toThrow();
  const refusal = { code: 403, status: 'PERMISSION_DENIED', message: 'Hayır.', details: { kod: 1 } };
  expect(await post('/refuse')).toEqual([403, JSON.stringify({ error: refusal })]);
  expect(await post('/json', '{"a":1')).toEqual([400, expect.stringContaining('not valid JSON')]);
  expect(await post('/json', `"${'x'.repeat(5_000_000)}"`)).toEqual([
    400,
    expect.stringContaining('larger than 100'),
  ]);
  expect(await rawStatus(url, '//')).toBe(400);
  expect((await fetch(`${url}/saglik`)).status).toBe(204);
  log.mockRestore();
});

test('requests that never end fill no memory: the stranger’s that has taken longest is cut off', async () => {
  const route: Route = async (exchange) => {
    exchange.sendJson((await exchange.body(limits.upload)).length);
    return true;
  };
  const server = await listen([route], { port: 0, host: '127.0.0.1' }, (token) => token === 'usta');
  onTestFinished(server.close);
  const { url } = server;
  const part = Buffer.alloc(limits.request - 1);
  const begin = async (token = '') => {
    const headers = { 'content-length': limits.request, authorization: `Bearer ${token}` };
    const sent = request(url, { method: 'POST', headers });
    const answer = new Promise<number | undefined>((resolve) => {
      sent.on('response', ({ statusCode }) => resolve(statusCode)).on('error', () => resolve(undefined));
    });
    await new Promise((resolve) => sent.write(part, resolve));
    return { sent, answer };
  };
  const photo = await begin('usta');
  const first = await begin();
  const others = [];
  for (let size = 0; size <= limits.arriving; size += part.length) others.push(await begin());
  expect(await first.answer).toBeUndefined();
  const last = others.pop()!;
  last.sent.end('x');
  expect(await last.answer).toBe(200);
  photo.sent.end('x');
  expect(await photo.answer).toBe(200);
  for (const { sent } of others) sent.destroy();
});

test('a place where the server can not listen is told in plain words', async () => {
  const { url } = await start();
  const port = Number(new URL(url).port);
  await expect(listen([], { port, host: '127.0.0.1' })).rejects.toThrow(`Port ${port} is taken`);
  for (const place of [
    { port: Number('abc'), host: '127.0.0.1' },
    { port: 0, host: '203.0.113.1' },
  ]) {
    await expect(listen([], place)).rejects.toThrow('Choose others with HOST and PORT');
  }
});

test('a server that listens everywhere names addresses that open', async () => {
  const server = await listen([healthRoute], { port: 0, host: '0.0.0.0' });
  onTestFinished(server.close);
  const addresses = addressesOf(server.url);
  expect(addresses[0]).toMatch(/^http:\/\/127\.0\.0\.1:\d+$/);
  const answers = await Promise.all(addresses.map((address) => fetch(`${address}/saglik`)));
  expect(answers.map(({ status }) => status)).toEqual(addresses.map(() => 204));
  expect(addressesOf('http://192.168.1.5:4000')).toEqual(['http://192.168.1.5:4000']);
});

test('the application is handed out packed, and nothing beside it', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'app-'));
  onTestFinished(() => rmSync(folder, { recursive: true }));
  const app = join(folder, 'app');
  mkdirSync(join(app, 'assets'), { recursive: true });
  writeFileSync(join(folder, 'secret'), 'secret');
  writeFileSync(join(folder, 'app-secret.txt'), 'secret');
  writeFileSync(join(app, 'index.html'), '<title>Ortafel</title>');
  writeFileSync(join(app, 'assets', 'main-B1cD_2eF.js'), 'let a;'.repeat(1000));
  const { url } = await start(applicationRoute(app));

  const page = await fetch(`${url}/musteriler/1`);
  expect(await page.text()).toBe('<title>Ortafel</title>');
  expect(page.headers.get('content-security-policy')).toContain("img-src 'self' data: blob:");
  const again = await fetch(url, { headers: { 'if-none-match': page.headers.get('etag')! } });
  expect(again.status).toBe(304);

  const script = await fetch(`${url}/assets/main-B1cD_2eF.js`, { headers: { 'accept-encoding': 'br' } });
  expect(await script.text()).toHaveLength(6000);
  expect(Object.fromEntries(script.headers)).toMatchObject({
    'content-type': 'text/javascript; charset=utf-8',
    'content-encoding': 'br',
    'cache-control': expect.stringContaining('immutable'),
  });
  expect(await rawStatus(url, '/%ff.js')).toBe(400);

  writeFileSync(join(app, 'index.html'), '<title>Yeni</title>');
  expect(await (await fetch(url)).text()).toBe('<title>Yeni</title>');

  const outside = [
    '/../app-secret.txt',
    '/%2e%2e/app-secret.txt',
    '/..%2fapp-secret.txt',
    '/assets/..%2f..%2fapp-secret.txt',
  ];
  for (const path of [...outside, '/%00.js', '/assets/gone-12345678.js']) {
    expect(await rawStatus(url, path), path).toBe(404);
  }
});
