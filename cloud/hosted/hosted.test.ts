import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { createServer, type Server } from 'node:http';
import { createRequire } from 'node:module';
import type { AddressInfo } from 'node:net';
import { fileURLToPath } from 'node:url';
import express, { type RequestHandler } from 'express';
import { build } from 'vite';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import type { Fields, Write } from '#/model/writes';
import { openAdministrator, openBusiness } from '#cloud/functions/account/openOwnAccount';
import { openProject } from '#cloud/hosted/openProject';
import { restoredMark } from '#cloud/hosted/restoredMark';
import { openStandIn } from '#cloud/hosted/standIn.test.support';
import { stepAt, totpCode } from '#cloud/local/auth/totp';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';
import { plant } from '#cloud/local/demo/plant';
import { collectionOf, idOf } from '#cloud/local/documents/names';
import { readableFields } from '#cloud/local/documents/plainValues';
import type { Commit, StoredDocument } from '#cloud/local/documents/types';
import { documentOf } from '#cloud/local/documents/wire/outgoing';
import { wireWrite } from '#cloud/local/documents/wireWrite';

/*
 * The functions as `firebase deploy` sends them, served by the service's own framework and with its server client.
 * Only the services behind that are ours.
 */

// What a build takes in is read when the first module that needs it is loaded.
vi.hoisted(() => {
  vi.stubEnv('VITE_LOGIN_DOMAIN', 'giris.test');
  vi.stubEnv('VITE_API_KEY', 'key');
});

const root = fileURLToPath(new URL('../../', import.meta.url));
const project = 'ortafel-test';
const folder = mkdtempSync(`${root}node_modules/.hosted-`);
let cloud: Awaited<ReturnType<typeof openStandIn>>;
let server: Server;
let functions: { [name: string]: RequestHandler & { __endpoint: Endpoint } };
const commits: Commit[] = [];

interface Endpoint {
  eventTrigger?: { eventFilterPathPatterns: { document: string } };
}

beforeAll(async () => {
  cloud = await openStandIn();
  cloud.store.onCommit((commit) => commits.push(commit));
  const host = new URL(cloud.url).host;
  const key = `${folder}-key.json`;
  writeFileSync(key, JSON.stringify({ ...cloud.key, credential_source: { file: key } }));
  const settings = {
    GCLOUD_PROJECT: project,
    FIREBASE_CONFIG: JSON.stringify({ projectId: project, storageBucket: 'files' }),
    FIRESTORE_EMULATOR_HOST: host,
    FIRESTORE_PREFER_REST: 'true',
    FIREBASE_AUTH_EMULATOR_HOST: host,
    GOOGLE_APPLICATION_CREDENTIALS: key,
    FIREBASE_DEBUG_MODE: 'true',
    FIREBASE_DEBUG_FEATURES: JSON.stringify({ skipTokenVerification: true }),
  };
  for (const [name, value] of Object.entries(settings)) vi.stubEnv(name, value);
  // The framework tells each call that it let in.
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  await build({
    configFile: `${root}cloud/hosted/vite.config.ts`,
    logLevel: 'error',
    build: { outDir: folder },
  });
  functions = createRequire(import.meta.url)(`${folder}/index.js`);

  const app = express();
  const keepRaw = (request: object, _: unknown, rawBody: Buffer) => void Object.assign(request, { rawBody });
  app.use(express.json({ verify: keepRaw }), express.urlencoded({ extended: true, verify: keepRaw }));
  app.use((request, response, next) => functionAt(request.path)(request, response, next));
  server = createServer(app);
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve));
}, 60_000);
afterAll(async () => {
  server?.close();
  await cloud.close();
  rmSync(folder, { recursive: true });
  rmSync(`${folder}-key.json`);
});

const { hosting } = JSON.parse(readFileSync(`${root}firebase.json`, 'utf8'));

const ruleFor = (path: string) =>
  hosting.rewrites.find(({ regex }: { regex: string }) => new RegExp(regex).test(path));

/** Functions have addresses of their own; those that customers get are led there. */
const functionAt = (path: string) => functions[ruleFor(path)?.function?.functionId ?? path.slice(1)]!;

const address = () => `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
async function call(name: string, data: Fields, token = '', more: { [header: string]: string } = {}) {
  const headers = {
    'content-type': 'application/json',
    ...(token && { authorization: `Bearer ${token}` }),
    ...more,
  };
  const answer = await fetch(`${address()}/${name}`, {
    method: 'POST',
    headers,
    body: JSON.stringify({ data }),
  });
  return answer.json();
}

async function ask(path: string, body: object) {
  const answer = await fetch(`${cloud.url}/identitytoolkit.googleapis.com/${path}`, {
    method: 'POST',
    body: JSON.stringify(body),
  });
  return answer.json();
}
const signIn = (userName: string, password: string) =>
  ask('v1/accounts:signInWithPassword', { email: `${userName}@giris.test`, password });

const stored = (path: string) => {
  const document = cloud.store.get(path);
  return document && readableFields(document.fields);
};
const idsIn = (path: string) => {
  const query = { from: [{ collectionId: idOf(path) }] };
  return cloud.store.query({ parent: collectionOf(path), query }).map((one) => one.path);
};
const write = (by: string, ...writes: Write[]) => cloud.store.commit(writes.map(wireWrite), { by });

const fromFunctions = { authtype: 'service_account', authid: 'functions@developer.gserviceaccount.com' };

/** Carries events to the functions until nothing more follows. Each comes twice. */
async function settle(byServer = fromFunctions) {
  while (commits.length > 0) {
    const { changes, time, by } = commits.shift()!;
    for (const [index, { path, before, after }] of changes.entries()) {
      const event = {
        specversion: '1.0',
        id: `${time}-${index}`,
        time: new Date(time / 1000).toISOString(),
        project,
        database: '(default)',
        document: path,
        datacontenttype: 'application/json',
        data: { value: sent(after), oldValue: sent(before) },
        ...(by ? { authtype: 'unknown', authid: by } : byServer),
      };
      for (const watcher of watchersOf(path)) {
        await watcher(structuredClone(event));
        await watcher(structuredClone(event));
      }
    }
  }
}
const sent = (document: StoredDocument | undefined) =>
  document ? documentOf(`projects/${project}/databases/(default)/documents`, document) : {};

function watchersOf(path: string) {
  const isOf = (pattern: string) => new RegExp(`^${pattern.replace(/\{\w+\}/g, '[^/]+')}$`).test(path);
  const watching = Object.values(functions).filter(({ __endpoint: { eventTrigger } }) => {
    return eventTrigger && isOf(eventTrigger.eventFilterPathPatterns.document);
  });
  return watching as unknown as ((event: object) => Promise<void>)[];
}

test('the first owner signs in and opens a sign-in for a colleague; refusals reach his phone', async () => {
  const own = openProject(project);
  const opened = await openBusiness(own, { name: 'Kaya', userName: 'kaya', ownerName: 'Ali Kaya' });
  const { idToken, localId } = await signIn('kaya', opened!.password);
  expect(stored(`users/${localId}`)).toMatchObject({ firmaAdi: 'Kaya', yetkiliAdi: 'Ali Kaya' });

  const colleague = { ad: 'Can', soyad: 'Ak', tel: '', kullaniciAdi: 'can', departmanlar: ['usta'] };
  const answer = await call('ekipCalisanEkle', colleague, idToken);
  expect(await signIn('can', answer.result.sifre)).toMatchObject({ localId: answer.result.uid });
  expect(await call('ekipCalisanEkle', colleague, idToken)).toMatchObject({
    error: {
      status: 'ALREADY_EXISTS',
      message: 'Bu kullanıcı adı alınmış.',
      details: { alan: 'kullaniciAdi' },
    },
  });
  expect(await call('ekipCalisanEkle', colleague)).toMatchObject({ error: { status: 'UNAUTHENTICATED' } });

  const administrator = await openAdministrator(own, 'bakan');
  const { mfaPendingCredential, mfaInfo } = await signIn('bakan', administrator.password);
  const entered = await ask('v2/accounts/mfaSignIn:finalize', {
    mfaPendingCredential,
    mfaEnrollmentId: mfaInfo[0].mfaEnrollmentId,
    totpVerificationInfo: {
      verificationCode: totpCode(administrator.authenticatorKey, stepAt(Date.now()) + 1),
    },
  });
  const search = { uid: localId, tur: 'musteri', aranan: 'Demir' };
  expect(await call('yoneticiBelgeAra', search, entered.idToken)).toEqual({ result: { sonuclar: [] } });
  expect(await call('yoneticiBelgeAra', search, idToken)).toMatchObject({
    error: { status: 'PERMISSION_DENIED' },
  });
});

test('the history names who did it, though to the triggers it was the server each time', async () => {
  const business = buildBusiness({
    owner: 'isi',
    profile: { isletme: true, yetkiliAdi: 'Ada' },
    team: [{ userName: 'ece', name: 'Ece Ak', departments: ['depo'] }],
    documents: {
      'satinAlmalar/s': {
        durum: 'siparis',
        siparisNo: 'SP-1',
        kalemler: [{ ad: 'Vida', miktar: 3, birim: 'adet' }],
      },
    },
  });
  await plant(business, cloud, 'sifre-1');
  const as = async (uid: string, name: string, data: Fields) => {
    const { idToken } = await signIn(uid, 'sifre-1');
    expect(await call(name, { ...data, istekId: `${name}-${uid}` }, idToken)).toMatchObject({ result: {} });
  };
  await as('ece', 'satinAlmaIslem', {
    islem: 'kabul',
    id: 's',
    gelenler: [{ gelen: 1, hasarli: 1 }],
    kabulSayisi: 0,
  });
  await as('isi', 'satinAlmaIslem', { islem: 'kapat', id: 's' });
  await as('isi', 'ekipCalisanDurum', { uid: 'ece', kapali: true });
  await settle();
  const lines = idsIn('islemGecmisi').map((path) => stored(path)!);
  expect(
    lines.filter((line) => line.isletmeUid === 'isi').map(({ yapanAd, yazi }) => `${yapanAd}: ${yazi}`),
  ).toEqual([
    'Ece Ak: SP-1: Vida 1 adet hasarlı',
    'Ada (patron): SP-1: Vida 2 adet eksik',
    'Ada (patron): Ece Ak: giriş kapatıldı',
  ]);
});

test('a stranger who makes up addresses has no more attempts than others', async () => {
  const statuses = new Set();
  for (let attempt = 0; attempt < 12; attempt++) {
    const made = { 'x-forwarded-for': `10.9.8.${attempt}, 203.0.113.7` };
    const answer = await call('sifreUnuttum', { kullaniciAdi: `kimse${attempt}` }, '', made);
    statuses.add(answer.error?.status);
  }
  expect(statuses).toContain('RESOURCE_EXHAUSTED');
});

const filter = { ad: 'Filtre', miktar: 5, birim: 'adet', stokId: 'filtre' };
const delivered = {
  tur: 'liste',
  ustaUid: 'ali',
  durum: 'teslim',
  ustaOnay: 'onaylandi',
  kalemler: [filter],
};

test('an event that comes twice books once, and one of a restored record books nothing', async () => {
  const business = buildBusiness({
    owner: 'depo',
    profile: { isletme: true },
    team: [{ userName: 'ali', name: 'Ali Demir', departments: ['usta'] }],
    documents: { 'stok/filtre': { ad: 'Filtre', birim: 'adet', miktar: 20 } },
  });
  await plant(business, cloud);
  const depot = () => [stored('users/depo/stok/filtre')?.miktar, idsIn('users/depo/stokHareketleri').length];
  write('ali', { path: 'users/depo/malzemeTalepleri/a', set: delivered });
  await settle();
  expect(depot()).toEqual([15, 2]);

  const asServer = { authtype: 'unknown', authid: `${project}@appspot.gserviceaccount.com` };
  for (const [id, by] of [
    ['b', fromFunctions],
    ['c', asServer],
  ] as const) {
    const path = `users/depo/malzemeTalepleri/${id}`;
    const mark = { baslangic: new Date(Date.now() - 1000), bitis: new Date(Date.now() + 60_000) };
    write('', { path: `sessizYazimlar/${restoredMark(path, delivered)}`, set: mark });
    write('', { path, set: delivered });
    await settle(by);
  }
  expect(depot()).toEqual([15, 2]);
});

test('a customer opens his quote at its address and signs it; everybody else gets the application', async () => {
  const business = buildBusiness({
    owner: 'poyraz',
    profile: { isletme: true, firmaAdi: 'Poyraz', sozlesmeMetni: '{FİRMA} ile {MÜŞTERİ}' },
    documents: {
      'teklifler/t1': { musteriAd: 'Ayşe', no: 4, onay: 'onaylandi', durum: 'gonderildi', iscilik: 900 },
      'musteriLinkleri/t1': { anahtar: 'gizli' },
    },
  });
  await plant(business, cloud);
  const page = async (path: string, form?: { [name: string]: string }) => {
    const answer = await fetch(address() + path, form && { method: 'POST', body: new URLSearchParams(form) });
    return `${answer.status} ${await answer.text()}`;
  };
  const shown = await page('/m/gizli');
  expect(shown).toMatch(/^200 .*Poyraz · Teklif\sT-0004.*<form/s);
  const gorulen = /name="gorulen" value="([^"]+)"/.exec(shown)![1]!;
  const image = Buffer.from('89504e470d0a1a0a0000', 'hex').toString('base64');
  const yes = { cevap: 'kabul', ad: 'Ayşe Işık', imza: image, gorulen };
  expect(await page('/m/gizli', yes)).toMatch(/^200 .*Teklif onaylandı/s);
  expect(stored('users/poyraz/teklifler/t1')).toMatchObject({
    musteriOnay: { ad: 'Ayşe Işık', imza: image },
    sozlesme: { metin: 'Poyraz ile Ayşe' },
  });
  for (const path of ['/f/eski', '/d/eski']) expect(await page(path)).toMatch(/^404 .*Bağlantı geçersiz/s);

  const leadsTo = (path: string) => ruleFor(path)?.destination;
  expect(['/', '/teklifler', '/assets/eski-abcdefgh.js'].map(leadsTo)).toEqual([
    '/index.html',
    '/index.html',
    undefined,
  ]);
});
