import { expect, test } from 'vitest';
import { repositoryFor } from '#/data/repositoryFor.test.support';
import { type CustomerRecord, customer } from '#/model/customer';
import { user } from '#/model/user';
import { listOf } from '#/reports/import/columnLists.test.support';
import { customerColumnLabels, detectCustomerColumns } from '#/reports/import/customers/customerColumns';
import { customerImportBatches } from '#/reports/import/customers/customerImportBatches';
import { customerCells, customerLists } from '#/reports/import/customers/customerLists.test.support';
import { buildCustomerImportRows, rowsToImport } from '#/reports/import/customers/customerRows';

const now = new Date('2027-01-02T10:00:00Z');
const repository = repositoryFor(user.read('patron', { rol: 'patron' }, now));

function rowsOf(table: readonly (readonly string[])[], existing: readonly CustomerRecord[]) {
  return buildCustomerImportRows({ table, ...detectCustomerColumns(table), existing });
}

/** Whom an import of the list writes into the book. */
function imported(table: readonly (readonly string[])[], existing: readonly CustomerRecord[] = []) {
  const rows = rowsToImport(rowsOf(table, existing), false);
  let id = 0;
  return customerImportBatches({ rows, withBalances: true, repository, now, newId: () => `y${++id}` })
    .flatMap(({ writes }) => writes)
    .flatMap((write) =>
      write.path.includes('/musteriler/') && 'set' in write
        ? customer.read(write.path.split('/').at(-1)!, write.set, now)
        : [],
    );
}

const corrections = [{}, { tel: '0555 555 55 55' }, { adres: 'Çınar Sk. 9' }, { not: 'zili çalma' }].map(
  (fields) => ({ ...fields, guncelleme: new Date('2027-01-02T11:00:00Z') }),
);

test.each(customerLists)('nobody comes twice: %s', (line) => {
  const { table } = listOf(line, customerCells, customerColumnLabels);
  const book = imported(table);
  expect(book.length).toBeGreaterThan(0);
  for (const [place, one] of book.entries()) {
    for (const correction of corrections) {
      const corrected = book.with(place, { ...one, ...correction });
      expect(imported(table, corrected), JSON.stringify(correction)).toEqual([]);
    }
  }
});

test('whom a manager looks after are customers of their own, and come once', () => {
  const blocks = ['A', 'B', 'D3', 'N3'].map((block) => `Ak Sitesi ${block} Blok`);
  const houses = ['Lale Apt.', 'Gül Apt.', ...blocks];
  const table = [
    ['Apartman', 'Yönetici Tel', 'Adres', 'Borç'],
    ...houses.map((ad, at) => [ad, '0532 111 22 33', at < 2 ? `Moda Cd. ${at + 1}` : 'Çınar Sk. 9', '1.230']),
  ];
  const book = imported(table);
  expect(book.map(({ ad }) => ad)).toEqual(houses);
  expect(rowsToImport(rowsOf(table, book), true)).toEqual([]);
});

const names = ['Ad Soyad', 'Telefon', 'Adres', 'Borç'];
const person = (ad: string, tel = '', adres = '') =>
  customer.read(`${ad}${tel}${adres}`, { ad, tel, adres }, now);
/** Who came with a list, and has been worked for since. */
const cameWithList = (...list: CustomerRecord[]) =>
  list.map((one) => ({ ...one, aktarimId: 'i', guncelleme: new Date('2027-01-03T10:00:00Z') }));

test.each<[string, book: CustomerRecord[], rows: string[][], newOnes: number[]]>([
  [
    'numbers as 1.0.1 kept them',
    [person('a', '0212/444 55 66'), person('b', '0532 - 111 22 33'), person('c', '0212 444 55 67 / 112')],
    [
      ['', '0212/444 55 66'],
      ['', '0532 - 111 22 33'],
      ['', '0212 444 55 67 / 112'],
      ['', '0212 444 55 67'],
    ],
    [],
  ],
  [
    'a phone noted on the card of somebody who has none in the list',
    [person('AYŞE AK', '0532 111 22 33')],
    [['Ayşe  Ak'], ['Ayşe Akın']],
    [3],
  ],
  [
    'a card that holds the second of his numbers',
    [person('Ayşe Ak', '0532 111 22 33'), person('Can Er', '0532 111 22 34')],
    [
      ['Ayşe Ak', '0212 444 55 66 / 0532 111 22 33'],
      ['Ece Öz', '0212 444 55 67 / 0532 111 22 34'],
    ],
    [3],
  ],
  [
    'his mobile written over the number of the list, but only where the address says that it is he',
    [person('Ayşe Ak', '0532 111 22 33', 'Lale Sk. 5, Moda'), person('Can Er', '0532 111 22 34')],
    [
      ['Ayşe Ak', '0212 444 55 66', 'Lale Sk. 5'],
      ['Can Er', '0212 444 55 67', 'Moda'],
    ],
    [3],
  ],
  [
    'the same name in another town',
    [person('Ali Kaya', '', 'İzmir')],
    [
      ['Ali Kaya', '', 'Bursa'],
      ['Ali Kaya', '', 'Konak, İzmir'],
      ['Ali Kaya', '', 'İzmir'],
    ],
    [2, 3],
  ],
  [
    'two of one name, of whom one is in the book with his phone',
    [person('Ali Kaya', '0532 111 22 33')],
    [['Ali Kaya'], ['Ali Kaya', '0532 111 22 33']],
    [2],
  ],
  [
    'a list that came in without its phones',
    cameWithList(person('Ali Kaya'), person('Can Er')),
    [
      ['Ali Kaya', '0532 111 22 33'],
      ['Can Er', '0532 111 22 34'],
    ],
    [],
  ],
  [
    'another list, with a new customer who is called as one of the last',
    cameWithList(
      person('Ali Kaya', '0532 111 22 33'),
      person('Can Er', '0532 111 22 34'),
      person('Ece Öz', '0532 111 22 35'),
      person('Su Ak', '0532 111 22 36'),
    ),
    [
      ['Ali Kaya', '0532 111 22 37'],
      ['Can Er', '0532 111 22 34'],
      ['Naz Tan', '0532 111 22 38'],
    ],
    [2, 4],
  ],
  [
    'a name that many have, in the district of another',
    [person('Mehmet Yılmaz', '0532 111 22 33', 'Kadıköy'), person('Güneş Apt.', '', 'Kadıköy')],
    [
      ['Mehmet Yılmaz', '0555 999 88 77', 'Kadıköy'],
      ['Güneş Apt.', '0555 999 88 78', 'Moda'],
      ['Güneş Apt.', '0555 999 88 79', 'Kadıköy'],
    ],
    [2, 3],
  ],
  [
    'a second job of somebody whose number was corrected on his card',
    cameWithList(person('Nil Ak', '0532 111 22 34'), person('Can Er', '0532 111 22 35')),
    [
      ['Nil Ak', '0532 111 22 33'],
      ['Can Er', '0532 111 22 35'],
      ['Nil Ak', '0532 111 22 33'],
    ],
    [],
  ],
  [
    'new houses of a known manager, and one that was renamed on its card',
    [person('Lale Apt. Yönetimi', '0532 111 22 33', 'Gül Sk. 1, Moda')],
    [
      ['Çınar Apt.', '0532 111 22 33', 'Gül Sk. 12, Moda'],
      ['Lale Apt.', '0532 111 22 33', 'Gül Sk. 1'],
    ],
    [2],
  ],
  [
    'another block of a known manager, with its own address',
    [person('Lale Sitesi A Blok', '0532 111 22 33', 'Çınar Sk. 9 A Blok')],
    [['Lale Sitesi B Blok', '0532 111 22 33', 'Çınar Sk. 9 B Blok']],
    [2],
  ],
  [
    'one house of a manager that was renamed, beside one that has a new number',
    cameWithList(
      person('Lale Apt.', '0555 555 55 55'),
      person('Gül Apt. arka bina', '0532 111 22 33'),
      person('Can Er'),
    ),
    [['Lale Apt.', '0532 111 22 33'], ['Gül Apt.', '0532 111 22 33'], ['Can Er']],
    [],
  ],
  [
    'a longer name and quite another address of the same number',
    [person('Mehmet Yılmaz', '0532 111 22 33', 'Lale Sk. 5, Moda')],
    [['MEHMET YILMAZ (KOMBİ)', '0532 111 22 33', 'Kadıköy, sahil yolu']],
    [],
  ],
  [
    'names and addresses as another list writes them',
    [
      person('Gül Apt.', '0532 111 22 33', 'Lale Sk. 5'),
      person('Dr. Ali Kaya'),
      person('A Blok 3 Daire 5', '0532 111 22 34', 'Moda'),
      person('Ahmet Bey', '0532 111 22 35', 'Buca'),
      person('Yıldız Gıda', '0532 111 22 36', 'Moda'),
    ],
    [
      ['GÜL APARTMANI YÖNETİMİ', '0532 111 22 33', 'LALE SOKAK NO:5'],
      ['KAYA ALİ'],
      ['A Blok 5 D:3', '', 'Moda'],
      ['Ahmet', '', 'Buca'],
      ['YILDIZ GIDA SAN. VE TİC. A.Ş.'],
      ['Yıldız Ticaret'],
    ],
    [4, 5, 7],
  ],
  [
    'a number that stands for none',
    Array.from({ length: 31 }, (_, at) => person(`M${at}`, '0000000000')),
    [
      ['M5', '0000000000'],
      ['Ayşe Ak', '0000000000'],
    ],
    [3],
  ],
  [
    'namesakes of whom one says nothing more, in another order',
    [person('Ali Kaya'), person('Ali Kaya', '', 'İzmir'), person('Ali Kaya', '', 'Bursa')],
    [['Ali Kaya', '', 'Bursa'], ['Ali Kaya'], ['Ali Kaya', '', 'İzmir']],
    [],
  ],
  [
    'a list that names town and district the other way round',
    [person('Ali Kaya', '', 'İzmir, Konak')],
    [['Ali Kaya', '0532 111 22 33', 'Konak, İzmir']],
    [],
  ],
])('who is known: %s', (_, book, rows, newOnes) => {
  const table = [names, ...rows.map((cells) => names.map((_, column) => cells[column] ?? ''))];
  const found = rowsOf(table, book).filter(({ state }) => state === 'yeni');
  expect(found.map(({ row }) => row)).toEqual(newOnes);
});

test.each<[stored: string, same: string[], others: string[]]>([
  [
    'Moda Cad. No:12 Kat 2 Kadıköy',
    [
      'CAFERAĞA MAH. MODA CAD. NO:12 34710 İSTANBUL',
      'Moda Cd. 12/5, Moda',
      'MODA CADDESİ N:12 K:2 D:3 İSTANBUL',
    ],
    ['Moda Cad. 120, Moda', 'Moda Sk. 12, Moda', 'MODA CAD. NO:12 3. KAT İSTANBUL'],
  ],
  ['Moda Cad. 12/A, Kadıköy', ['MODA CAD. NO:12A İSTANBUL'], ['MODA CAD. NO:12/B İSTANBUL']],
  ['1453. Sk. 7 D:3, Buca', ['1453 SOKAK LALE APT. NO:7/3 İZMİR'], ['1453 SOKAK NO:7 D:5 İZMİR']],
  [
    'Gül Bulv. A Blok No:5, Buca',
    ['GÜL BUL. NO:5 A BLOK İZMİR', 'AK SİTESİ A BLOK GÜL BULVARI NO:5 İZMİR'],
    ['GÜL BULVARI NO:5 B BLOK İZMİR', 'AK SİTESİ B BLOK GÜL BULVARI NO:5 İZMİR'],
  ],
  ['Gül Sk. 8 1. Kat, Moda', ['GÜL SOKAK NO:8 K:1 İSTANBUL'], ['GÜL SOKAK NO:8 2. KAT 34710 İSTANBUL']],
])('a shop and its owner with one number are one in one house: %s', (stored, same, others) => {
  const book = [person('Yıldız Market', '0532 111 22 33', stored)];
  const stateAt = (address: string) =>
    rowsOf([names, ['ALİ DEMİR', '0532 111 22 33', address, '5.000']], book)[0]!.state;
  expect(same.map(stateAt)).toEqual(same.map(() => 'baskaAdla'));
  expect(others.map(stateAt)).toEqual(others.map(() => 'yeni'));
});

test('a known customer gets the phone and the address that his card lacks', () => {
  const table = [
    ['Ad Soyad', 'Telefon', 'Adres'],
    ['Ayşe Ak', '0532 111 22 33 / 0212 444 55 66', 'Lale Sk. 5'],
    ['Ayşe Ak', '0532 111 22 33', ''],
    ['Can Er', '0532 111 22 34', 'Moda'],
    ['Ece Öz', '0', 'Moda'],
    ['Ahmet Bey', '0532 111 22 36', ''],
  ];
  const updatesOf = (...book: CustomerRecord[]) =>
    rowsOf(table, book).flatMap(({ missing }) => (missing ? [missing.update] : []));
  const ayşe = person('AYŞE AK');
  const [tel, adres, not] = ['0532 111 22 33', 'Lale Sk. 5', 'Diğer tel: 0212 444 55 66'];
  expect(updatesOf(ayşe)).toEqual([{ tel, adres, not }]);
  expect(updatesOf({ ...ayşe, not: 'zili çalma' })).toEqual([{ tel, adres }]);
  expect(updatesOf({ ...ayşe, tel, not })).toEqual([{ adres }]);
  expect(updatesOf(person('Ece Öz'))).toEqual([{ adres: 'Moda' }]);
  // A number on the wrong card is worse than none.
  expect(updatesOf(ayşe, person('Ayşe Ak', '', 'İzmir'))).toEqual([]);
  expect(updatesOf(...cameWithList({ ...ayşe, adres: 'İzmir' }, person('Can Er', '0555 555 55 55')))).toEqual(
    [],
  );
  expect(updatesOf(person('Can Bey', '0532 111 22 34'))).toEqual([]);
  expect(updatesOf(person('Ahmet Bey'))).toEqual([]);
  table.push(['Ayşe Ak', '0532 111 22 35', '']);
  expect(updatesOf(ayşe)).toEqual([]);
});
