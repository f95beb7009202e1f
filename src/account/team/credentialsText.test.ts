import { expect, test } from 'vitest';
import { credentialsText, staffCredentialsText } from '#/account/team/credentialsText';

const sent = { businessName: 'Poyraz', userName: 'ali', password: 'abc23456' };

test('the message holds what a person needs, and no empty lines', () => {
  expect(staffCredentialsText({ ...sent, name: ' Ali Ak ', departments: ['satis', 'depo'] })).toBe(
    `Ortafel giriş bilgilerin (Poyraz ekibi)
Ad soyad: Ali Ak
Departman: Satış · Depo
Kullanıcı adı: ali
Şifre: abc23456
Telefona kur: https://ortafel.example/indir
Bilgisayardan giriş: https://ortafel.example`,
  );
  expect(credentialsText({ ...sent, name: ' ' }).split('\n')).toHaveLength(4);
});
