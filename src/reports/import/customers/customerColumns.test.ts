import { expect, test } from 'vitest';
import { listOf } from '#/reports/import/columnLists.test.support';
import {
  customerColumnLabels,
  detectCustomerColumns,
  lacksBalance,
} from '#/reports/import/customers/customerColumns';

const cells = {
  ad: ['Ayşe Ak', 'Ünal Otel', 'Can Er', 'Te'],
  tel: ['0532 111 22 33', '2124445566', '', '5331112233'],
  adres: ['Lale Sk. 5', 'Moda', 'Kadıköy', 'Gül Sk.'],
  not: ['iPhone 13', 'Klima 12000', 'Kombi', ''],
  bakiye: ['1.500,00', '48.500', '0', '250 TL'],
  odenen: ['0', '48.500', '200', ''],
  kişi: ['Burak Tan', 'Burak Tan', 'Hasan Usta', 'Burak Tan'],
  'başka tel': ['0543 000 00 01', '0543 000 00 01', '0543 000 00 02', '0543 000 00 01'],
  kimlik: ['12345678901', '1234567890', '23456789012', '34567890123'],
  sayı: ['3', '700', '12', '50'],
  'başka sayı': ['24', '3', '1', '2'],
  gün: ['10.12.2025', '11.12.2025', '', '1.2.2026'],
  grup: ['Bireysel', 'Kurumsal', 'Bireysel', 'Bireysel'],
  posta: ['ayse@ornek.com', '', '', ''],
  taraf: ['B', 'A', 'B', 'B'],
};

test.each([
  'Adı Soyadı=ad; Tlf=tel; Adresi=adres; İlçesi=adres; İli=adres; Müşteri Grubu=grup; Borcu=bakiye',
  'Cari Ünvanı=ad; Grup Adı=grup; Vergi Numarası=kimlik; Telefon=tel; E-posta Adresi=posta; Posta Adresi=adres',
  'Ad Soyad=ad; T.C. Numarası=kimlik; Cebi=tel; Cihaz=not; Tesisat No=başka tel; Seri Numarası=başka tel; Son Bakım=gün',
  'Tarih=gün; Müşteri=ad; Telefon=tel; Teknisyen=kişi; Teknisyen Telefonu=başka tel; Tutar=sayı',
  'Kime=ad; Numarası=tel; Ürün Adı=grup',
  // As the application itself writes its customers: "Evet" or "Hayır".
  'Ad=ad; Telefon=tel; Adres=adres; Şirket=grup; Not=not',
  'Cari Adı=ad; Telefon=tel; Borç=bakiye; Alacak=odenen',
  'Cari Adı=ad; Borç=bakiye; Alacak=odenen; B/A=taraf',
  'Cari Adı=ad; Toplam Borç=bakiye; Toplam Alacak=odenen; Son Ödenen=sayı',
  'Ünvan=ad; Alacak Bakiye=odenen; Borç Bakiye=bakiye',
  'Ünvan=ad; Borcumuz=odenen; Alacağımız=bakiye',
  'Müşteri=ad; Borç=bakiye; Ödenen=odenen',
  'Müşteri=ad; Alacağımız=bakiye; Tahsil Edilecek=sayı; Tahsilat=odenen',
  'Müşteri=ad; Tutar=sayı; Ödenen=başka sayı; Borç=bakiye',
  'Müşteri=ad; Tutar=sayı; Ödenen=başka sayı',
  'Müşteri=ad; Borç=bakiye; Son Ödenen=sayı; Ödeme Tarihi=gün; Aylık Ödeme=sayı',
  'Cari Adı=ad; Devir Bakiye=sayı; Vadesi Geçen Bakiye=sayı; Bakiye=bakiye; USD Bakiye=sayı; Risk Limiti=sayı',
  'Müşteri=ad; Telefon=tel; Borç=bakiye; Kalan Taksit=sayı',
  'Müşteri=ad; Telefon Modeli=not; Telefon=tel; Borç=bakiye; Ödenen Taksit=sayı; Bu Ay Ödenen=başka sayı',
  'Müşteri=ad; Güncel Borç=bakiye; Ödenen=sayı',
  'Müşteri=ad; Verdiği=sayı; Kalanı=bakiye',
  'Customer Name=ad; Phone=tel; Address=adres; Outstanding Balance=bakiye',
  'Apartman=ad; Telefon=tel; Aylık Bakım=sayı; Ödenmemiş=bakiye; Ödenen=başka sayı',
  'Müşteri=ad; Aidat Borcu=sayı; Yakıt Borcu=başka sayı',
])('%s', (line) => {
  const { table, roles } = listOf(line, cells, customerColumnLabels);
  expect(detectCustomerColumns(table)).toEqual({ headerRow: 0, roles });
});

test('the page asks what somebody owes where the list may say it', () => {
  const asks = (...table: string[][]) => lacksBalance(table, detectCustomerColumns(table));
  expect(asks(['Müşteri', 'Aidat Borcu', 'Yakıt Borcu'], ['Ayşe', '100', '250'])).toBe(true);
  expect(asks(['Müşteri', 'Aidat Borcu'], ['Ayşe', '100'])).toBe(false);
  expect(asks(['Müşteri', 'Telefon'], ['Ayşe', '0532 111 22 33'])).toBe(false);
});

test('of a firm and a person who stands first is the customer, and the other is noted', () => {
  const rows = [
    ['Ak Tekstil', 'Ayşe Ak', '0532 111 22 33'],
    ['Ünal Otel', 'Can Er', '0532 111 22 34'],
  ];
  const rolesOf = (names: string[], table: string[][]) => detectCustomerColumns([names, ...table]).roles;
  expect(rolesOf(['Firma', 'Ad Soyad', 'Telefon'], rows)).toEqual(['ad', 'not', 'tel']);
  const turned = rows.map(([firm, person, phone]) => [person!, phone!, firm!]);
  for (const person of ['İsim', 'Müşteri', 'Adı Soyadı'])
    expect(rolesOf([person, 'Telefon', 'Şirket'], turned), person).toEqual(['ad', 'tel', 'not']);
  expect(rolesOf(['Apartman', 'Yönetici Adı Soyadı', 'Telefon'], rows)).toEqual(['ad', 'not', 'tel']);
  expect(
    rolesOf(
      ['Yetkili', 'Telefon'],
      turned.map((row) => row.slice(0, 2)),
    ),
  ).toEqual(['ad', 'tel']);
});

test('firms and persons have names of their own, and a name has one surname', () => {
  const roles = (...table: string[][]) => detectCustomerColumns(table).roles;
  const firms = [
    ['Ak Ltd. Şti.', '', ''],
    ['', 'Ayşe', 'Ak'],
    ['', 'Can', 'Er'],
  ];
  expect(roles(['Ünvan', 'Ad', 'Soyad'], ...firms)).toEqual(['ad', 'ad', 'ad']);
  expect(roles(['Ünvan / İsim', '', 'Soyisim'], ['Ak Ltd. Şti.', '', ''], ['Ayşe', '', 'Ak'])).toEqual([
    'ad',
    'kullanma',
    'ad',
  ]);
  const contacts = firms.map(([firm, ...person], row) => [firm || `Otel ${row}`, ...person]);
  expect(roles(['Ünvan', 'Ad', 'Soyad'], ...contacts)).toEqual(['ad', 'kullanma', 'kullanma']);
  expect(roles(['AD', 'SOYAD'], ['EMİRCAN', 'CAN'], ['ECE', 'AK'])).toEqual(['ad', 'ad']);
  const phoneBook = [
    ['Ayşe Ak', 'Ayşe', 'Ak'],
    ['Can Er', 'Can', 'Er'],
  ];
  expect(roles(['Name', 'Given Name', 'Family Name'], ...phoneBook)).toEqual(['ad', 'kullanma', 'kullanma']);
});
