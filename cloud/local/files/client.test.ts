import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import Database from 'better-sqlite3';
import { deleteApp, initializeApp } from 'firebase/app';
import {
  connectAuthEmulator,
  initializeAuth,
  inMemoryPersistence,
  signInWithEmailAndPassword,
  signOut,
} from 'firebase/auth';
import {
  connectStorageEmulator,
  deleteObject,
  getBytes,
  getDownloadURL,
  getMetadata,
  getStorage,
  list,
  listAll,
  ref,
  updateMetadata,
  uploadBytes,
  uploadBytesResumable,
} from 'firebase/storage';
import { afterAll, expect, test } from 'vitest';
import { openAccounts } from '#cloud/local/auth/openAccounts';
import { openFiles } from '#cloud/local/files/openFiles';
import { listen } from '#cloud/local/http/listen';
import type { FileGuard } from '#cloud/local/rules/fileGuard';
import type { SignedIn } from '#cloud/local/signedIn';
import { StatusError } from '#cloud/local/status';

/** The phone's own file library against the service. */
const signedIn = (_path: string, by: SignedIn | undefined) => {
  if (!by) throw new StatusError('PERMISSION_DENIED', 'No.');
};
const guard: FileGuard = { read: signedIn, write: signedIn, delete: signedIn, list: signedIn };
const folder = mkdtempSync(join(tmpdir(), 'files-'));
const database = new Database(':memory:');
const accounts = openAccounts(database, { secret: 'test' });
const server = await listen(
  [accounts.route, openFiles(database, folder, guard, accounts.verifyToken).route],
  { port: 0, host: '127.0.0.1' },
);

const app = initializeApp({ apiKey: 'local', projectId: 'ortafel', storageBucket: 'ortafel.local' });
const auth = initializeAuth(app, { persistence: inMemoryPersistence });
connectAuthEmulator(auth, server.url, { disableWarnings: true });
const storage = getStorage(app);
connectStorageEmulator(storage, '127.0.0.1', Number(new URL(server.url).port));
afterAll(async () => {
  await deleteApp(app);
  await server.close();
  rmSync(folder, { recursive: true });
});

test('photos go up whole or in pieces, come back, are listed, changed and deleted', async () => {
  const usta = ['usta@ortafel.test', 'usta-123'] as const;
  await accounts.accounts.createUser({ email: usta[0], password: usta[1] });
  await signInWithEmailAndPassword(auth, ...usta);
  const small = ref(storage, 'users/u/isler/j/önce 1.jpg');
  const large = ref(storage, 'users/u/isler/j/sonra.jpg');
  const content = Uint8Array.from({ length: 1_400_000 }, (_, index) => index % 251);
  const settings = { contentType: 'image/jpeg', customMetadata: { yukleyen: 'u' } };

  const { metadata } = await uploadBytes(small, content.subarray(0, 1000), settings);
  expect(metadata).toMatchObject({ ...settings, size: 1000, fullPath: small.fullPath, name: 'önce 1.jpg' });
  await uploadBytesResumable(large, content, settings);
  expect(Buffer.from(await getBytes(large)).equals(content)).toBe(true);
  expect((await getBytes(large, 100)).byteLength).toBe(100);

  const changed = await updateMetadata(small, { customMetadata: { yukleyen: 'u', tur: 'once' } });
  expect(changed.customMetadata).toEqual({ yukleyen: 'u', tur: 'once' });
  expect((await getMetadata(small)).metageneration).toBe('2');

  const { items, prefixes } = await listAll(ref(storage, 'users/u/isler'));
  expect([items.length, prefixes.map((folder) => folder.fullPath)]).toEqual([0, ['users/u/isler/j']]);
  const first = await list(ref(storage, 'users/u/isler/j'), { maxResults: 1 });
  const second = await list(ref(storage, 'users/u/isler/j'), { pageToken: first.nextPageToken });
  expect([...first.items, ...second.items].map((item) => item.name)).toEqual(['sonra.jpg', 'önce 1.jpg']);

  const link = await getDownloadURL(small);
  await signOut(auth);
  expect((await (await fetch(link)).arrayBuffer()).byteLength).toBe(1000);
  await expect(getBytes(small)).rejects.toMatchObject({ code: 'storage/unauthorized' });

  await signInWithEmailAndPassword(auth, ...usta);
  await deleteObject(small);
  await expect(getMetadata(small)).rejects.toMatchObject({ code: 'storage/object-not-found' });
});
