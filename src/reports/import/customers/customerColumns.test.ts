import { expect, test } from 'vitest';
import { listOf } from '#/reports/import/columnLists.test.support';
import {
  customerColumnLabels,
  detectCustomerColumns,
  lacksBalance,
} from '#/reports/import/customers/customerColumns';
import { customerCells, customerLists } from '#/reports/import/customers/customerLists.test.support';

test.each(customerLists)('%s', (line) => {
  const { table, roles } = listOf(line, customerCells, customerColumnLabels);
  expect(detectCustomerColumns(table)).toEqual({ headerRow: 0, roles });
});

test('the page asks what somebody owes where the list may say it', () => {
  const asks = (...table: string[][]) => lacksBalance(table, detectCustomerColumns(table));
  expect(asks(['Müşteri', 'Aidat Borcu', 'Yakıt Borcu'], ['Ayşe', '100', '250'])).toBe(true);
  expect(asks(['Müşteri', 'Aidat Borcu'], ['Ayşe', '100'])).toBe(false);
  expect(asks(['Müşteri', 'Telefon'], ['Ayşe', '0532 111 22 33'])).toBe(false);
  expect(asks(['Müşteri', 'Alacak', 'Borç'], ['Ayşe', '100', '250'])).toBe(true);
  // Sums without a name that says what they are, if somebody has none: prices stand in every row.
  const [owes, owesNothing] = [
    ['Ayşe', '0532 111 22 33', '1.500'],
    ['Can', '0532 111 22 34', '0'],
  ];
  expect(asks(['Kime', 'Telefon', 'Ne Kadar'], owes!, owesNothing!, owesNothing!)).toBe(true);
  expect(asks(owes!, owesNothing!)).toBe(true);
  expect(asks(['Müşteri', 'Telefon', 'Bakım'], owes!, owes!)).toBe(false);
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
  expect(rolesOf(['Ad Soyad', 'Telefon', 'Ünvan'], turned)).toEqual(['not', 'tel', 'ad']);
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
