import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { loginAddressFor } from '#/model/userName';
import { loginDomain } from '#/platform/deployment';
import { readableFields } from '#cloud/local/documents/plainValues';
import { openOwnAccount } from '#cloud/local/openOwnAccount';
import { startServer } from '#cloud/local/server';

test('whoever gets a business of his own signs in to it and builds his team', async () => {
  const dataDir = mkdtempSync(join(tmpdir(), 'own-'));
  onTestFinished(() => rmSync(dataDir, { recursive: true }));
  const owner = await openOwnAccount(dataDir, { name: 'Kaya Isıtma', userName: 'Kaya' });
  const administrator = await openOwnAccount(dataDir, { name: '', userName: 'bakan', isAdministrator: true });
  const again = (userName: string) => openOwnAccount(dataDir, { name: 'Kaya', userName });
  await expect(again('kaya')).rejects.toThrow('The user name kaya is taken');
  await expect(again('1')).rejects.toThrow('A user name has');

  const server = await startServer({ port: 0, host: '127.0.0.1', dataDir });
  onTestFinished(() => server.close());
  await expect(again('baska')).rejects.toThrow('another server is using it');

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
  const stored = () => readableFields(server.store.get(`users/${localId}`)!.fields);
  expect(stored()).toMatchObject({ firmaAdi: 'Kaya Isıtma', kullaniciAdi: 'kaya', isletme: true });

  const member = { ad: 'Ali', soyad: 'Ak', tel: '', kullaniciAdi: '', departmanlar: ['usta'] };
  await post('/ortafel/europe-west3/ekipCalisanEkle', { data: { ...member, istekId: 'a1' } }, idToken);
  expect(Object.values(stored().ekip as object)).toMatchObject([{ ad: 'Ali Ak' }]);

  // An administrator's password alone opens nothing.
  expect(await signIn(administrator)).toMatchObject({ mfaPendingCredential: expect.any(String) });
});
