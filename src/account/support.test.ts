import { expect, test, vi } from 'vitest';
import { supportMessageText } from '#/account/support';
import { readUserProfile } from '#/model/user';

vi.mock('#/data/query', () => ({ readOne: vi.fn() }));

test('the support line reads who writes, from which business, and what waits on his phone', () => {
  const firm = readUserProfile('b', { firmaAdi: 'Poyraz', kullaniciAdi: 'patron' });
  const member = readUserProfile('u', { rol: 'calisan', kullaniciAdi: 'hasan', calisanAdi: 'Hasan Çelik' });
  expect(supportMessageText(member, firm, ['Bekleyen fotoğraf: 2']).split('\n')).toEqual([
    'Merhaba, Ortafel desteğe yazıyorum.',
    'Firma: Poyraz',
    'Kullanıcı: hasan (Hasan Çelik, ekip)',
    'Bekleyen fotoğraf: 2',
    '',
    'Konu: ',
  ]);
  expect(supportMessageText(null, firm)).toContain('Kullanıcı: patron\n');
});
