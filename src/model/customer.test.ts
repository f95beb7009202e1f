import { expect, test } from 'vitest';
import { collections } from '#/model/collections';
import {
  type CustomerRecord,
  customer,
  customerDisplayName,
  distinctionOfCustomer,
  findCustomers,
  isCustomerListed,
  recordsOfCustomer,
} from '#/model/customer';
import { computeUserRights } from '#/model/rights';
import { member, now } from '#/model/samples.test.support';
import { readUserProfile } from '#/model/user';
import type { Fields } from '#/model/writes';

const someone = (document: Fields): CustomerRecord => customer.read('m1', document, now);

test('a saved customer holds only what says something', () => {
  const stored = customer.whole(someone({ ad: ' Ada KARA ', tel: '0532', aday: 'true' }));
  expect(stored).toEqual({
    ad: 'Ada KARA',
    tel: '0532',
    adres: '',
    not: '',
    olusturma: now,
    guncelleme: now,
  });
});

test('somebody without a name is called by his number', () => {
  expect(customerDisplayName(someone({ ad: ' ', tel: '5321234567' }))).toBe('0532 123 45 67');
  expect(customerDisplayName(someone({}))).toBe('İsimsiz müşteri');
});

test('of two who are called the same, each is told by his number, or else by his address', () => {
  const [first, second, other] = [
    customer.read('a', { ad: 'Mehmet Yılmaz', tel: '5331112244', adres: 'Moda 5' }, now),
    customer.read('b', { ad: 'MEHMET YILMAZ', adres: 'Moda 7' }, now),
    customer.read('c', { ad: 'Mehmet Yıldız', tel: '5331112255' }, now),
  ];
  const told = [first, second, other].map((one) => distinctionOfCustomer([first, second, other], one));
  expect(told).toEqual(['0533 111 22 44', 'Moda 7', '']);
});

test('the search looks in name, address and note, and from three digits on in the number', () => {
  const one = someone({ ad: 'Işık Apt.', adres: 'Çınar Sk. 7', not: 'Kapı kodu 41', tel: '0532 129 45 67' });
  for (const query of ['', 'ISIK', ' çinar', '41', '129', '32 12', '+90 532 12', '905321294567']) {
    expect(findCustomers([one], query), query).toEqual([one]);
  }
  for (const query of ['12', 'kara', '999']) expect(findCustomers([one], query), query).toEqual([]);
  // Typed without its 0, the card shows it with one.
  const shown = someone({ tel: '532 129 45 67' });
  for (const query of ['053', '0532 12', '0532 129 45 6', '532 12'])
    expect(findCustomers([shown], query), query).toEqual([shown]);
  expect(findCustomers([shown], '0129')).toEqual([]);
  // An import keeps further numbers in the note.
  const imported = someone({ tel: '0212 444 55 66', not: 'zili çal, Diğer tel: 532 111 22 33, 05337654321' });
  for (const query of ['2233', '05321112233', '+90 533 765', '0212 444'])
    expect(findCustomers([imported], query), query).toEqual([imported]);
});

test('words that stand apart find a customer too, after those who have them together', () => {
  const people = [
    someone({ ad: 'Burak Tan', adres: 'Kadıköy', tel: '0532 129 45 67' }),
    someone({ ad: 'Burak Kara', adres: 'Moda' }),
  ];
  const found = (query: string) => findCustomers(people, query).map(({ ad }) => ad);
  expect(found('burak k')).toEqual(['Burak Kara', 'Burak Tan']);
  for (const query of ['tan burak', 'Burak  kadıköy', 'burak 4567'])
    expect(found(query)).toEqual(['Burak Tan']);
  expect(found('45 129')).toEqual([]);
});

test('a prospect is listed for his salesperson alone while that one only sells, an archived customer when asked for', () => {
  const business = readUserProfile('patron', {
    isletme: true,
    ekip: {
      burak: { departmanlar: ['satis'] },
      left: { departmanlar: ['satis'], durdu: true },
      promoted: { departmanlar: ['satis', 'mudur'] },
      keepsBooks: { departmanlar: ['satis', 'muhasebe'] },
    },
  });
  const owner = { business, rights: computeUserRights(business, business) };
  const seller = { business, rights: computeUserRights(member('satis'), business) };
  const prospectOf = (satisciUid: string) => someone({ aday: true, satisciUid });
  expect(isCustomerListed(prospectOf('burak'), seller)).toBe(true);
  expect(isCustomerListed(prospectOf('burak'), owner, true)).toBe(false);
  for (const former of ['left', 'promoted', 'keepsBooks', ''])
    expect(isCustomerListed(prospectOf(former), owner), former).toBe(true);

  expect(isCustomerListed(someone({ arsiv: true }), owner)).toBe(false);
  expect(isCustomerListed(someone({ arsiv: true }), owner, true)).toBe(true);
});

test('whatever names a customer keeps him from being deleted; his devices go with him', () => {
  const naming = Object.entries(collections).filter(
    ([, kind]) => kind && 'musteriId' in kind.read('x', {}, now),
  );
  expect(naming.map(([name]) => name).sort()).toEqual([...Object.keys(recordsOfCustomer), 'cihazlar'].sort());
});
