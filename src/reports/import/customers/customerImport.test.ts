import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { repositoryFor } from '#/data/repositoryFor.test.support';
import { customer } from '#/model/customer';
import { plain } from '#/model/samples.test.support';
import { user } from '#/model/user';
import type { Write } from '#/model/writes';
import { columnSample } from '#/reports/import/columnName';
import { type CustomerColumn, detectCustomerColumns } from '#/reports/import/customers/customerColumns';
import { customerFile } from '#/reports/import/customers/customerFile';
import {
  type CustomerImportBatch,
  customerImportBatches,
} from '#/reports/import/customers/customerImportBatches';
import {
  buildCustomerImportRows,
  type CustomerImportRow,
  leftOutTexts,
  rowsToImport,
  rowsWithoutBalance,
  rowsWithUnwrittenDebt,
} from '#/reports/import/customers/customerRows';
import { parseImportedBalance } from '#/reports/import/customers/importedBalance';
import { splitImportedPhones } from '#/reports/import/customers/importedPhones';
import { lastCustomerImport } from '#/reports/import/customers/lastCustomerImport';
import {
  arrivedCustomers,
  type CustomerImportProgress,
  interruptedImportMessage,
  writeCustomerImport,
} from '#/reports/import/customers/writeCustomerImport';

const now = new Date('2026-12-30T10:00:00Z');
const person = (fields: object) => customer.read('m', { ...fields }, now);

test.each<[string, string[][], number | null, CustomerColumn[]]>([
  [
    'our template',
    [['Ad Soyad', 'Telefon', 'Adres', 'Not', 'Açık bakiye']],
    0,
    ['ad', 'tel', 'adres', 'not', 'bakiye'],
  ],
  [
    'names and addresses in pieces, under a title',
    [
      ['Müşteriler', '', '', '', '', '', ''],
      ['Sıra No', 'Ad', 'Soyad', 'Cep', 'İl', 'İlçe', 'Borç', 'Bakiye'],
    ],
    1,
    ['kullanma', 'ad', 'ad', 'tel', 'adres', 'adres', 'kullanma', 'bakiye'],
  ],
  [
    "another program's list, with its own numbers",
    [['Müşteri Kodu', 'Müşteri Numarası', 'Ünvan', 'Vergi Numarası', 'Telefon', 'Borç', 'Alacak', 'Kalan']],
    0,
    ['kullanma', 'kullanma', 'ad', 'kullanma', 'tel', 'kullanma', 'kullanma', 'bakiye'],
  ],
  [
    'what the firm owes beside what it is owed',
    [['Ünvan', 'Borç', 'Alacak', 'Alacak Bakiye', 'Borç Bakiye']],
    0,
    ['ad', 'kullanma', 'kullanma', 'kullanma', 'bakiye'],
  ],
  [
    'one used column beside those of the tax office, under a title',
    [
      ['Müşteri listesi', '', ''],
      ['Firma Ünvanı', 'Vergi Dairesi', 'Vergi Numarası'],
    ],
    1,
    ['ad', 'kullanma', 'kullanma'],
  ],
  ['a name for the tax office', [['Vergi Ünvanı', 'Kimlik No', 'Cep']], 0, ['ad', 'kullanma', 'tel']],
  [
    'no names at all',
    [
      ['1', 'Ayşe Ak', '0532 111 22 33'],
      ['2', 'Şükrü', '+90 (212) 444 55 66'],
    ],
    null,
    ['kullanma', 'ad', 'tel'],
  ],
  [
    'customers of whom one has no phone, but words of column names',
    [
      ['1', 'Ayşe Ak', '0532 111 22 33'],
      ['2', 'Ünal Firma', ''],
      ['Kayıt 3', 'Müşteri', ''],
    ],
    null,
    ['kullanma', 'ad', 'tel'],
  ],
  [
    'customers without a phone, whose names and streets hold words of column names',
    [
      ['Kayıt Yazılım', '', 'Lale Mah. 5'],
      ['Ayşe Ak', '0532 111 22 33', 'Moda'],
      ['Can Er', '0532 111 22 34', ''],
      ['Ece Öz', '0532 111 22 35', ''],
      ['Ak Firma', '-', 'Gül Mah.'],
    ],
    null,
    ['ad', 'tel', 'kullanma'],
  ],
  [
    'two columns, with such a customer',
    [
      ['Ayşe Ak', '0532 111 22 33'],
      ['Can Er', '0532 111 22 34'],
      ['Adres Emlak', ''],
    ],
    null,
    ['ad', 'tel'],
  ],
  [
    'phones below a name that no rule knows',
    [
      ['Sıra No', 'Ad Soyad', 'Tlf'],
      ['1', 'Ayşe Ak', '0532 111 22 33'],
      ['2', 'Can Er', '0532 111 22 34'],
    ],
    0,
    ['kullanma', 'ad', 'tel'],
  ],
  [
    'contacts: a phone number, or somebody to ask for',
    [['Ünvan', 'İletişim', 'İletişim Kişisi', 'İletişim Adresi']],
    0,
    ['ad', 'tel', 'not', 'adres'],
  ],
  ['a single column', [['Müşteri'], ['Ayşe']], 0, ['ad']],
  [
    'one known name of many',
    [
      ['Müşteri', 'x', 'y'],
      ['Ayşe', '', ''],
    ],
    null,
    ['ad', 'kullanma', 'kullanma'],
  ],
])('columns of %s', (_, table, headerRow, roles) => {
  expect(detectCustomerColumns(table)).toEqual({ headerRow, roles });
});

test('staff see no balances, and two values show what a column holds', () => {
  const table = [
    ['Ad', 'Bakiye'],
    ['Ayşe', ''],
    ['', '5'],
    ['Can', '6'],
    ['Ece', '7'],
  ];
  const file = customerFile({ fileName: 'a.csv', table, filledSheets: 1 }, false);
  expect(file.roles).toEqual(['ad', 'kullanma']);
  expect([0, 1].map((column) => columnSample(table, file.headerRow, column))).toEqual([
    'Ayşe · Can',
    '5 · 6',
  ]);
});

test.each([
  ['0532 111 22 33 / 0212 444 55 66', '0532 111 22 33', '0212 444 55 66'],
  ['0532 111 22 33\n0212 444 55 66', '0532 111 22 33', '0212 444 55 66'],
  ['0532-111-22-33', '0532-111-22-33', ''],
  ['5321112200 eşi 5321112201', '5321112200', 'eşi 5321112201'],
  ['0532 111 22 00 ve +90 212 444 55 66', '0532 111 22 00', '+90 212 444 55 66'],
  ['(0532) 111 2200-05321112201+5321112202', '(0532) 111 2200', '05321112201, 05321112202'],
  ['0212 444 55 66-67', '0212 444 55 66-67', ''],
  ['0212/444 55 66 / 0532 - 111 22 33', '0212/444 55 66', '0532 - 111 22 33'],
  ['0532 111 22 33 / 444 55 66', '0532 111 22 33', '444 55 66'],
  ['444 1 444 0532 111 22 33', '444 1 444 0532 111 22 33', ''],
  ['05321112233 - 05321112244; 444 1 444', '05321112233', '05321112244, 444 1 444'],
  ['0532 111 22 33 / eşi', '0532 111 22 33 / eşi', ''],
  ['', '', ''],
])('the phone cell %j', (cell, main, others) => {
  expect(splitImportedPhones(cell)).toEqual({ main, others });
});

const roles: CustomerColumn[] = ['ad', 'ad', 'tel', 'adres', 'adres', 'not', 'bakiye'];
const build = (table: string[][], existing = [] as ReturnType<typeof person>[]) =>
  buildCustomerImportRows({
    table: table.map((cells) => roles.map((_, column) => cells[column] ?? '')),
    headerRow: null,
    roles,
    existing,
  });
const statesOf = (rows: readonly CustomerImportRow[]) => rows.map(({ state }) => state);

test('a row becomes a customer', () => {
  const row = ['Ayşe', 'Ak  Can', '5321112233 / 02124445566', 'Lale Sk.', 'İzmir', 'zili çal', '1.500 TL'];
  expect(build([row])).toEqual([
    {
      row: 1,
      ad: 'Ayşe Ak Can',
      // Spreadsheets drop the 0 of a number.
      tel: '05321112233',
      adres: 'Lale Sk., İzmir',
      not: 'zili çal, Diğer tel: 02124445566',
      isletme: false,
      balance: 1500,
      isBalanceUnreadable: false,
      state: 'yeni',
    },
  ]);
});

const rowsOf = (...table: string[][]) =>
  buildCustomerImportRows({ table, ...detectCustomerColumns(table), existing: [] });

test('a surname in front of its name comes behind it', () => {
  const [row] = rowsOf(['Soyadı', 'Adı', 'Telefon'], ['Ak', 'Ayşe', '0532 111 22 33']);
  expect(row!.ad).toBe('Ayşe Ak');
});

test('in each row who stands first is the customer, and the other is noted', () => {
  const whoAndNote = (...table: string[][]) => rowsOf(...table).map(({ ad, not }) => [ad, not]);
  expect(
    whoAndNote(
      ['Yetkili', 'Firma', 'Cep Tel'],
      ['Ayşe Ak', 'Ak Otel', '0532 111 22 33'],
      ['Can Er', '', '0532 111 22 34'],
      ['Ece Öz', 'Ünal Market', '0532 111 22 35'],
    ),
  ).toEqual([
    ['Ak Otel', 'Ayşe Ak'],
    ['Can Er', ''],
    ['Ünal Market', 'Ece Öz'],
  ]);
  expect(
    whoAndNote(
      ['Ünvan', 'Ad', 'Soyad', 'Not'],
      ['Ak Otel', 'Ayşe', 'Ak', 'zili çal'],
      ['', 'Can', 'Er', ''],
      ['', 'Ece', 'Öz', ''],
    ),
  ).toEqual([
    ['Ak Otel', 'Ayşe Ak, zili çal'],
    ['Can Er', ''],
    ['Ece Öz', ''],
  ]);
  expect(
    whoAndNote(
      ['Müşteri', 'Ad Soyad', 'Yapılan iş', 'Telefon'],
      ['Bireysel', 'Ayşe Ak', 'Hidrofor', '0532 111 22 33'],
      ['Bireysel', 'Can Er', 'Klima bakım', '0532 111 22 34'],
      ['Kurumsal', '', 'Kombi', '0532 111 22 35'],
      ['Kurumsal', 'Ece Öz', 'Petek', '0532 111 22 36'],
    ),
  ).toEqual([
    ['Ayşe Ak', ''],
    ['Can Er', ''],
    ['', ''],
    ['Ece Öz', ''],
  ]);
});

test('a mobile from its own column comes before a landline', () => {
  const phonesBelow = (mobile: string) =>
    rowsOf(
      ['Ad Soyad', 'Telefon', mobile],
      ['Ayşe Ak', '2124445566', '5321112233'],
      ['Ece Öz', '5321112234', '5321112235'],
      // A landline without its code.
      ['Su Ak', '512 44 55', '5321112236'],
    ).map(({ tel, not }) => [tel, not]);
  for (const name of ['Cep Telefonu', 'WhatsApp', 'WhatsApp No', 'Whatsapp Hattı']) {
    expect(phonesBelow(name), name).toEqual([
      ['05321112233', 'Diğer tel: 02124445566'],
      ['05321112234', 'Diğer tel: 05321112235'],
      ['05321112236', 'Diğer tel: 512 44 55'],
    ]);
  }
  const inTheirOrder = rowsOf(['Ad', 'Tel 1', 'Tel 2'], ['Ayşe', '0212 444 55 66', '0532 111 22 33']);
  expect(inTheirOrder[0]!.tel).toBe('0212 444 55 66');
});

test('a house and a flat say in an address what they are', () => {
  const [row] = rowsOf(
    ['Ad Soyad', 'Mahalle', 'Sokak', 'Kapı No', 'Daire', 'İlçe'],
    ['Ayşe Ak', 'Moda', 'Lale Sk.', '14', '5', 'Kadıköy'],
  );
  expect(row!.adres).toBe('Moda, Lale Sk., Kapı No 14, Daire 5, Kadıköy');
});

test('a debt in foreign money is none in lira', () => {
  const debts = (...table: string[][]) =>
    rowsOf(...table).map((row) => (row.isBalanceUnreadable ? null : row.balance));
  const [ayşe, can, ece] = [
    ['Ayşe Ak', '1.250', 'USD'],
    ['Can Er', '250', 'TL'],
    ['Ece Öz', '0', '$'],
  ] as const;
  expect(debts(['Müşteri', 'Bakiye', 'Para Birimi'], [...ayşe], [...can], [...ece])).toEqual([null, 250, 0]);
  const withBoth = debts(['Müşteri', 'Bakiye', 'Döviz', 'USD Bakiye'], [...ayşe, '30'], [...can, '']);
  expect(withBoth).toEqual([1250, 250]);
});

test('a balance without a sign says beside it whose it is', () => {
  const rows: [string, number | null][] = [
    ['1.250,00 (B)', 1250],
    ['1.250,00 TL B', 1250],
    ['1.250 Borç', 1250],
    ['1250 / Borçlu', 1250],
    ['1.250,00 (A)', -1250],
    ['1.250,00A', -1250],
    ['1.250 lira ALACAK', -1250],
    ['1250 / (Alacaklı)', -1250],
    ['0,00 (A)', 0],
    ['1.350 lira', 1350],
    ['1.350 LİRA', 1350],
    ['-1.500', -1500],
    ['1.500-', -1500],
    ['-1.500 (A)', -1500],
    // Not sure.
    ['-1.500 (B)', null],
    ['(A)', null],
    ['1500 / 1500', null],
    ['1.500 C', null],
  ];
  for (const [text, balance] of rows) expect(parseImportedBalance(text), text).toBe(balance);
});

test('a column of B and A beside the balance belongs to it, if its name doesn’t say otherwise', () => {
  const debts = (...headers: string[]) => {
    const table = [
      headers,
      ['Hüseyin Aslan', '1500', 'A'],
      ['Ayşe Ak', '250', '(B)'],
      ['Can Er', '0', ''],
      ['Ece Ak', '-', 'B'],
    ];
    const [behind, before] = [table, table.map(([who, balance, side]) => [who!, side!, balance!])].map(
      (one) => {
        const columns = detectCustomerColumns(one);
        const rows = buildCustomerImportRows({ table: one, ...columns, existing: [] });
        return rows.map(({ balance }) => balance);
      },
    );
    expect(before).toEqual(behind);
    return behind;
  };
  for (const name of ['B/A', '(A/B)', 'BA', 'Borç/Alacak', 'Bakiye tipi', '']) {
    expect(debts('Müşteri', 'Bakiye', name), name).toEqual([-1500, 250, 0, 0]);
  }
  for (const name of ['Blok', 'Sınıfı', 'Fiyat grubu']) {
    expect(debts('Müşteri', 'Bakiye', name), name).toEqual([1500, 250, 0, 0]);
  }
});

test('who has paid all that he bought owes nothing', () => {
  const table = [
    ['Cari Adı', 'Telefon', 'Borç', 'Alacak'],
    ['Ünal Otel', '0212 444 55 66', '48.500', '48.500'],
    ['Ayşe Ak', '0532 111 22 33', '1.500,00', ''],
    ['Can Er', '0532 111 22 34', '', '250'],
    ['Ece Öz', '0532 111 22 35', '500', 'ödedi'],
  ];
  const balances = (roles: CustomerColumn[]) =>
    buildCustomerImportRows({ table, headerRow: 0, roles, existing: [] }).map((row) =>
      row.isBalanceUnreadable ? null : row.balance,
    );
  const { roles } = detectCustomerColumns(table);
  expect(balances(roles)).toEqual([0, 1500, -250, null]);
  // Without a debt there is nothing to take it off.
  expect(balances(roles.with(2, 'kullanma'))).toEqual([0, 0, 0, 0]);
});

test('who surely is a company comes in as one', () => {
  const table = [
    ['Ünvan', 'Vergi No'],
    ['Duman Otelcilik Ltd. Şti.', ''],
    ['AK TEKSTİL SAN.TİC.', ''],
    ['Poyraz İnşaat A.Ş.', ''],
    ['Kaya Yapı AŞ', ''],
    ['Öz Makina Anonim Şirketi', ''],
    ['Ünal Otel', '123 456 7890'],
    ['Mehmet Aş', ''],
    ['A.Ş. Kaya', ''],
    ['Yılmaz Market', '12345678901'],
    ['Ayşe Ticaret', '1111111111'],
  ];
  const rows = rowsOf(...table);
  expect(rows.filter(({ isletme }) => isletme).map(({ row }) => row)).toEqual([2, 3, 4, 5, 6, 7]);
  const [batch] = customerImportBatches({
    rows: rows.slice(5, 7),
    withBalances: true,
    repository,
    now,
    newId: () => 'm',
  });
  expect(batch!.writes.map((write) => 'set' in write && write.set.isletme)).toEqual([true, undefined]);
});

test('a cell without letter or digit is empty', () => {
  expect(build([['Ayşe', '.', '---', '-', 'Moda', '-', '-']])).toMatchObject([
    { ad: 'Ayşe', tel: '', adres: 'Moda', not: '', balance: 0, state: 'yeni' },
  ]);
});

test('the same name with the same number is one customer, unless the person says otherwise', () => {
  const rows = build(
    [
      ['Ayşe', '', '0532 111 22 33'],
      ['AYŞE', '', '+90 532 111 22 33'],
      ['Can', '', '5321112233'],
      ['Ayşe', '', '5321112233', '', '', '', 'çok'],
      ['Nur', '', '0533 000 00 00'],
      ['Ece', '', '0535 000 00 00'],
      ['', '', '', 'yalnız adres'],
      [],
      ['Su', '', '0534 000 00 00', '', '', '', 'çok'],
      ['Ali', '', '', '', '', '', '-50'],
    ],
    [person({ ad: 'Nur', tel: '0533 0000000' }), person({ ad: 'Ece Apt.', tel: '0535 0000000' })],
  );
  expect(statesOf(rows)).toEqual([
    'yeni',
    'dosyadaTekrar',
    'yeni',
    'dosyadaTekrar',
    'kayitli',
    'baskaAdla',
    'bos',
    'bakiyeHatali',
    'yeni',
  ]);
  expect(rowsToImport(rows, false).map(({ ad }) => ad)).toEqual(['Ayşe', 'Can', 'Ali']);
  // Never who is in the book with his name.
  expect(rowsToImport(rows, true).map(({ ad }) => ad)).toEqual(['Ayşe', 'AYŞE', 'Can', 'Ece', 'Ali']);
  expect(
    [false, true].map((withDoubtful) => leftOutTexts(rowsWithoutBalance(rows, withDoubtful), [])),
  ).toEqual([
    ['1 müşteri aktarılmadı, bakiyesi okunamadı: Su'],
    ['2 müşteri aktarılmadı, bakiyesi okunamadı: Ayşe, Su'],
  ]);
});

test('a debt that isn’t taken, since its customer or his number is there already, is named', () => {
  const owing = (ad: string, tel: string, debt: string) => [ad, '', tel, '', '', '', debt];
  const file = [
    owing('Nur', '0533 000 00 00', '1.200'),
    owing('Ali', '0534 000 00 00', '350'),
    owing('Ali', '0534 000 00 00', '200'),
    owing('Ali', '0534 000 00 00', '500+250'),
    owing('Su', '0533 000 00 00', ''),
    owing('Can', '0535 000 00 00', '500+250'),
  ];
  const rows = build(file, [person({ tel: '0533 0000000' }), person({ ad: 'Can', tel: '0535 0000000' })]);
  const [text] = leftOutTexts([], rowsWithUnwrittenDebt(rows, false));
  expect(plain(text!)).toContain('yazılmadı: Nur 1.200 ₺, Ali 200 ₺, Ali (okunamadı), Can (okunamadı).');
  expect(rowsWithUnwrittenDebt(rows, true).map(({ ad }) => ad)).toEqual(['Can']);
});

test('of many whose debt can’t be read ten are named, by their number where there is no name', () => {
  const rows = build(
    Array.from({ length: 12 }, (_, index) => [
      index ? `M${index}` : '',
      '',
      '05321112233',
      '',
      '',
      '',
      'ödedi',
    ]),
  );
  expect(leftOutTexts(rows, [])[0]).toMatch(/: 0532 111 22 33, M1, .*, M9 ve 2 müşteri daha$/);
  expect(leftOutTexts([], [])).toEqual([]);
});

test('the sum below a list is no customer who owes it all', () => {
  const rows = build([
    ['Ayşe', 'Ak', '', '', '', '', '1.250'],
    ['TOPLAM', '', '', '', '', '', '1.250'],
    ['Ara', 'toplam'],
    ['Toplam', '', '0212 444 55 66'],
    ['Toplam', '', '', 'İzmir'],
    ['Toplam', 'İnşaat'],
    ['Toplamlar', '', '', '', '', '', '1.250'],
    ['Rapor', 'Toplamı:', '', '', '', '', '1.250'],
    ['Toplam Alacak', '', '', '', '', '', '1.250'],
    ['TOPLAM KALAN', '', '', '', '', '', '1.250'],
    ['Toplam veresiye', '', '', '', '', '', '1.250'],
    ['Toplam Alacağımız', '', '', '', '', '', '1.250'],
    ['GENEL YEKÛN', '', '', '', '', '', '1.250'],
    ['ALICILAR', '', '', '', '', '', '1.250'],
    ['', '', 'TOPLAM', '', '', '', '1.250'],
    ['YURTİÇİ ALICILAR:', '', '', '', '', '', '1.250'],
    ['Muhtelif alıcılar', '', '', '', '', '', '250'],
    ['Mehmet', 'Alıcılar'],
  ]);
  expect(statesOf(rows)).toEqual([
    ...['yeni', 'bos', 'bos', 'yeni', 'yeni', 'yeni'],
    ...['bos', 'bos', 'bos', 'bos', 'bos', 'bos'],
    ...['bos', 'bos', 'bos', 'bos', 'yeni', 'yeni'],
  ]);
});

test('an import that broke off is repeated without anybody arriving twice, phone or not', () => {
  const table = [
    ['Ali Kaya', '', '', 'İzmir'],
    ['Ali Kaya', '', '', 'İzmir'],
    ['Ali Kaya', '', '', 'Bursa'],
    ['Ayşe', '', '5321112233'],
  ];
  const arrived = build(table).slice(0, 1).map(person);
  expect(statesOf(build(table, arrived))).toEqual(['kayitli', 'yeni', 'yeni', 'yeni']);
  expect(rowsToImport(build(table, build(table).map(person)), false)).toEqual([]);
});

test('whoever came with two numbers in one doesn’t come twice', () => {
  const before = [person({ ad: 'Ayşe', tel: '5321112200 eşi 5321112201' })];
  expect(statesOf(build([['Ayşe', '', '5321112200 eşi 5321112201']], before))).toEqual(['kayitli']);
});

test('whoever came with his tax number as phone doesn’t come twice, with a phone or without', () => {
  const before = build([
    ['Duman Otel', '', '1234567890 / 0532 111 22 33'],
    ['Ak Otel', '', '2234567890'],
  ]).map(person);
  const table = [
    ['Duman Otel', '1234567890', '0532 1112233'],
    ['Ak Otel', '2234567890', ''],
    ['Can Otel', '', ''],
  ];
  const rows = buildCustomerImportRows({
    table,
    headerRow: null,
    roles: ['ad', 'kullanma', 'tel'],
    existing: [...before, person({ ad: 'Ece' })],
  });
  expect(statesOf(rows)).toEqual(['kayitli', 'kayitli', 'yeni']);
});

const owner = user.read('patron', { rol: 'patron', firmaAdi: 'Ak Klima' }, now);
const repository = repositoryFor(owner);
function batchesOf(count: number, balance: string) {
  const rows = build(Array.from({ length: count }, (_, index) => [`M${index}`, '', '', '', '', '', balance]));
  let id = -1;
  return customerImportBatches({ rows, withBalances: true, repository, now, newId: () => `y${++id}` });
}

test('a customer arrives together with what he owes', () => {
  const [batch] = batchesOf(2, '750');
  expect(batch!.writes.slice(2)).toEqual([
    {
      path: 'users/patron/musteriler/y3',
      set: {
        ad: 'M1',
        tel: '',
        adres: '',
        not: '',
        aktarimId: 'y0',
        olusturma: new Date(now.getTime() - 1),
        guncelleme: new Date(now.getTime() - 1),
      },
    },
    {
      path: 'users/patron/isler/y4',
      set: {
        musteriId: 'y3',
        cihazId: null,
        cihazBaslik: '',
        tarih: now,
        islemler: [],
        not: 'Açılış bakiyesi',
        iscilik: 750,
        malzemeler: [],
        ucret: 750,
        malzemeMaliyeti: 0,
        garantiAy: 0,
        garantiBitis: null,
        formNo: null,
        randevuId: null,
        odemeGunu: null,
        cari: true,
        odenen: 0,
        kalan: 750,
        yapan: 'Ak Klima',
      },
    },
  ]);
  expect(batchesOf(1, '-750')[0]).toMatchObject({ customerIds: ['y1'], writes: { length: 1 } });
  expect(batchesOf(450, '0').map(({ writes }) => writes.length)).toEqual([200, 200, 50]);
});

/** A list in which some have the phone that their cards lack. */
function completingBatches(...table: string[][]) {
  const book = ['Ayşe Ak', 'Can Er'].map((ad) => ({ ...person({ ad }), id: ad }));
  const rows = rowsToImport(build(table, book), false);
  let id = 0;
  return customerImportBatches({ rows, withBalances: true, repository, now, newId: () => `y${++id}` });
}
const withPhones = [
  ['Ayşe Ak', '', '0532 111 22 33', '', '', '', '750'],
  ['Can Er', '', '0532 111 22 34'],
];

test('a card that is there gets its phone, and no debt, apart from who is new', () => {
  const [added, completed, ...more] = completingBatches(...withPhones, ['Ece', '', '0532 111 22 35']);
  expect(added).toMatchObject({ customerIds: ['y2'], completed: 0, writes: { length: 1 } });
  // A card deleted meanwhile takes its whole batch with it.
  expect(completed).toMatchObject({ customerIds: [], completed: 2, writes: { length: 2 } });
  expect(completed!.writes[0]).toEqual({
    path: 'users/patron/musteriler/Ayşe Ak',
    update: { tel: '0532 111 22 33', guncelleme: now },
  });
  expect(more).toEqual([]);
});

test('who goes to a customer reads no note that nobody has shown him', () => {
  const table = [['Ayşe Ak', '', '0532 111 22 33 / 0212 444 55 66', '', '', 'Geç öder']];
  const rows = rowsToImport(build(table, [{ ...person({ ad: 'Ayşe Ak' }), id: 'ayse' }]), false);
  const noteFor = (...visits: { musteriId: string }[]) => {
    const [batch] = customerImportBatches({
      rows,
      withBalances: false,
      visits,
      repository,
      now,
      newId: String,
    });
    return 'update' in batch!.writes[0]! && batch!.writes[0].update.not;
  };
  expect(noteFor({ musteriId: 'can' })).toBe('Geç öder, Diğer tel: 0212 444 55 66');
  expect(noteFor({ musteriId: 'ayse' })).toBe('Diğer tel: 0212 444 55 66');
});

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

async function send(
  commit: (writes: readonly Write[]) => Promise<void>,
  batches: readonly CustomerImportBatch[] = batchesOf(450, ''),
) {
  const told: CustomerImportProgress[] = [];
  const sending = writeCustomerImport(batches, { commit, onProgress: (one) => told.push(one) });
  await vi.advanceTimersByTimeAsync(61_000);
  await sending;
  return told;
}

test('an import tells who has arrived', async () => {
  const told = await send(async () => {});
  expect(told.map(({ customerIds }) => customerIds.length)).toEqual([0, 200, 200, 400, 400, 450, 450]);
  expect(told.at(-1)!.state).toBe('done');
  expect(interruptedImportMessage(told.at(-1)!)).toBe('');
});

test('without an answer no further batch is begun, and a late one still counts', async () => {
  let answer = () => {};
  const commits = vi.fn<(writes: readonly Write[]) => Promise<void>>();
  commits.mockResolvedValueOnce().mockReturnValueOnce(new Promise((arrived) => (answer = arrived)));
  const told = await send(commits);
  expect(commits).toHaveBeenCalledTimes(2);
  expect(interruptedImportMessage(told.at(-1)!)).toBe(
    'Bağlantı koptuğu için aktarım durdu. 200 müşteri telefonda bekliyor; bağlantı gelince otomatik gönderilir. Kalan 50 müşteriyi sonra yeniden aktar (eklenenler "zaten kayıtlı" diye atlanır).',
  );
  // Taken back now, they would arrive after everybody else has gone.
  expect(() => arrivedCustomers(told.at(-1)!)).toThrow();
  answer();
  await vi.advanceTimersByTimeAsync(0);
  expect(told.at(-1)!.state).toBe('stalled');
  expect(arrivedCustomers(told.at(-1)!)).toHaveLength(400);
  expect(interruptedImportMessage(told.at(-1)!)).not.toContain('telefonda bekliyor');
});

test('a refused batch ends the import with what has arrived', async () => {
  const told = await send(vi.fn().mockResolvedValueOnce(undefined).mockRejectedValue(new Error('refused')));
  expect(told.at(-1)).toMatchObject({ state: 'failed', customerIds: { length: 200 } });
  expect(interruptedImportMessage(told.at(-1)!)).toContain('200 müşteri eklendi');
});

test('an import that only completes cards counts them, and tells of no new customers', async () => {
  const batches = completingBatches(...withPhones);
  const outcomeOf = async (commit: () => Promise<void>) => (await send(commit, batches)).at(-1)!;
  const done = await outcomeOf(async () => {});
  expect(done).toMatchObject({ total: 2, completed: 2, customerIds: [], state: 'done' });
  const refused = await outcomeOf(() => Promise.reject(new Error('refused')));
  expect(interruptedImportMessage(refused)).toMatch(/^Aktarım yarıda kaldı\. İnternet/);
  const stalled = await outcomeOf(() => new Promise(() => {}));
  expect(interruptedImportMessage(stalled)).toContain('2 müşteri telefonda bekliyor');
});

test('for a week an import can be taken back, but for whom somebody has worked with', () => {
  const moment = (time: string) => ({ toDate: () => new Date(time) });
  const imported = (id: string, aktarimId: string, time: string, changes: object = {}) => {
    const fields = { aktarimId, olusturma: moment(time), guncelleme: moment(time), ...changes };
    return customer.read(id, fields, now);
  };
  const later = moment('2026-12-30T09:30:00Z');
  const customers = [
    imported('typed', '', '2026-12-30T09:45:00Z'),
    imported('a', 'dun', '2026-12-29T09:00:00Z'),
    imported('b', 'bugun', '2026-12-30T09:00:00.001Z'),
    imported('c', 'bugun', '2026-12-30T09:00:00Z'),
    imported('d', 'bugun', '2026-12-30T08:59:59Z', { guncelleme: later }),
    imported('e', 'bugun', '2026-12-30T08:59:59Z', { arsiv: true }),
    imported('f', 'sonra', '2026-12-30T09:10:00Z', { guncelleme: later }),
  ];
  const last = lastCustomerImport(customers, now);
  expect(last).toEqual({ time: customers[2]!.olusturma, unchangedIds: ['b', 'c'], changed: 2 });
  const rest = customers.filter(({ id }) => !last!.unchangedIds.includes(id));
  expect(lastCustomerImport(rest, now)?.unchangedIds).toEqual(['a']);
  expect(lastCustomerImport(rest, new Date('2027-01-06T09:00:00Z'))).toBeUndefined();
});
