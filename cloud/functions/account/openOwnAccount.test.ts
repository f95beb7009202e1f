import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { loginAddressFor } from '#/model/userName';
import { loginDomain } from '#/platform/deployment';
import { type OwnCloud, openAdministrator, openBusiness } from '#cloud/functions/account/openOwnAccount';
import { readableFields } from '#cloud/local/documents/plainValues';
import { openFolder } from '#cloud/local/openFolder';
import { startServer } from '#cloud/local/server';

test('whoever gets a business of his own signs in to it and builds his team', async () => {
  const dataDir = mkdtempSync(join(tmpdir(), 'own-'));
  onTestFinished(() => rmSync(dataDir, { recursive: true }));
  async function within<T>(run: (folder: OwnCloud) => Promise<T>): Promise<T> {
    const folder = openFolder(dataDir);
    return run(folder).finally(() => folder.close());
  }
  const open = (name: string, userName: string, ownerName: string, isOnePerson?: boolean) =>
    within((folder) => openBusiness(folder, { name, userName, ownerName, isOnePerson }));
  const owner = (await open('Kaya Isıtma', 'Kaya', ''))!;
  const administrator = await within((folder) => openAdministrator(folder, 'bakan'));
  await expect(open('Kaya', 'kaya', 'Ali Kaya')).rejects.toThrow('The user name kaya is taken');
  await expect(open('Kaya', 'bakan', 'Ali Kaya')).rejects.toThrow('The user name bakan is taken');
  await expect(open('Kaya', '1', 'Ali Kaya')).rejects.toThrow('A user name has');
  // The same business again only learns who its owner is.
  expect(await open('Kaya Isıtma ', 'kaya', 'Ali Kaya')).toBeUndefined();

  // It never changes its kind.
  const plumber = (await open('Ak Tesisat', 'tesisat', 'Can Ak', true))!;
  expect(await open('Ak Tesisat', 'tesisat', 'Cem Ak')).toBeUndefined();
  expect(await open('Ak Tesisat', 'tesisat', 'Cem Ak', true)).toBeUndefined();
  await expect(open('Kaya Isıtma', 'kaya', 'Ali Kaya', true)).rejects.toThrow('was made for a team');

  const server = await startServer({ port: 0, host: '127.0.0.1', dataDir });
  onTestFinished(() => server.close());
  await expect(open('Kaya', 'baska', 'Ali Kaya')).rejects.toThrow('another server is using it');

  const post = async (path: string, body: object, token = '') => {
    const headers = { authorization: `Bearer ${token}` };
    const answer = await fetch(server.url + path, { method: 'POST', body: JSON.stringify(body), headers });
    return answer.json();
  };
  const signIn = ({ userName, password }: typeof owner) =>
    post('/identitytoolkit.googleapis.com/v1/accounts:signInWithPassword', {
      email: loginAddressFor(userName, loginDomain),
      password,
    });
  const { idToken, localId } = await signIn(owner);
  const stored = (uid = localId) => readableFields(server.store.get(`users/${uid}`)!.fields);
  expect(stored()).toMatchObject({
    firmaAdi: 'Kaya Isıtma',
    yetkiliAdi: 'Ali Kaya',
    kullaniciAdi: 'kaya',
    isletme: true,
  });
  expect(stored((await signIn(plumber)).localId)).toMatchObject({ yetkiliAdi: 'Cem Ak', isletme: false });

  const member = { ad: 'Ali', soyad: 'Ak', tel: '', kullaniciAdi: '', departmanlar: ['usta'] };
  await post('/ortafel/europe-west3/ekipCalisanEkle', { data: { ...member, istekId: 'a1' } }, idToken);
  expect(Object.values(stored().ekip as object)).toMatchObject([{ ad: 'Ali Ak' }]);

  // An administrator's password alone opens nothing.
  expect(await signIn(administrator)).toMatchObject({ mfaPendingCredential: expect.any(String) });
});
