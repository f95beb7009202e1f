import { afterEach, expect, test, vi } from 'vitest';
import { credentialsText, staffCredentialsText } from '#/account/team/credentialsText';

const sent = { businessName: 'Poyraz', userName: 'ali', password: 'abc23456' };

afterEach(() => void vi.unstubAllEnvs());

test('the message holds what a person needs, and no empty lines', () => {
  vi.stubEnv('VITE_WEB_ADDRESS', 'https://poyraz.example/');
  vi.stubEnv('VITE_DOWNLOAD_PAGE', 'https://poyraz.example/indir');
  expect(staffCredentialsText({ ...sent, name: ' Ali Ak ', departments: ['satis', 'depo'] })).toBe(
    `Ortafel giriş bilgilerin (Poyraz ekibi)
Ad soyad: Ali Ak
Departman: Satış · Depo
Kullanıcı adı: ali
Şifre: abc23456
Telefona kur: https://poyraz.example/indir
Bilgisayardan giriş: https://poyraz.example`,
  );
  expect(credentialsText({ ...sent, name: ' ' }).split('\n')).toHaveLength(4);
});

test('without a page to install from, the browser is everybody’s way in', () => {
  vi.stubEnv('VITE_WEB_ADDRESS', 'https://poyraz.example');
  const text = credentialsText({ ...sent, name: '' });
  expect(text).not.toContain('Telefona kur');
  expect(text).toMatch(/\nBilgisayardan giriş: https:\/\/poyraz\.example$/);

  // Of the server's own machine, which opens nowhere else.
  vi.stubEnv('VITE_WEB_ADDRESS', 'http://127.0.0.1:4000');
  expect(credentialsText({ ...sent, name: '' })).toMatch(/Şifre: abc23456$/);
});
