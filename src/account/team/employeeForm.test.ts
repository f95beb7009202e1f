import { expect, test } from 'vitest';
import { tidyEmployeeForm, validateStaffForm } from '#/account/team/employeeForm';

test('everything that is wrong is said at once', () => {
  expect(validateStaffForm({ ad: 'Ali', soyad: ' ', tel: '05', kullaniciAdi: '1ali' })).toEqual({
    soyad: 'Soyadını yaz.',
    tel: 'Numara eksik; ör. 0532 123 45 67.',
    kullaniciAdi:
      'Kullanıcı adı 3-30 karakter olur; küçük harf, rakam, nokta ve alt çizgi kullanılır, harfle başlar.',
  });
  expect(validateStaffForm({ ad: 'Ali', soyad: 'Ak', tel: ' ', kullaniciAdi: '' })).toEqual({});
});

test('the server gets tidy values', () => {
  const typed = { ad: ' Işıl ', soyad: 'Kaya ', tel: ' 0532', kullaniciAdi: 'Işıl Kaya' };
  expect(tidyEmployeeForm(typed)).toEqual({
    ad: 'Işıl',
    soyad: 'Kaya',
    tel: '0532',
    kullaniciAdi: 'isilkaya',
  });
});
