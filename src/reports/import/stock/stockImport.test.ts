/*
 * Follows a stock import from the column names to the undo. The first tests cover the roles of
 * columns, the next ones how rows become cards, errors or known products, and the last ones the
 * upload in groups and how it is taken back. Most row tests run detectStockColumns first and hand
 * its result on, so a changed column rule can make them fail too. Nothing is stored: ids are
 * counted or fixed, and the writes are caught in arrays.
 */
import { expect, test } from 'vitest';
import { repositoryFor } from '#/data/repositoryFor.test.support';
import { isTakenBack, type StockCardRecord, stockCard } from '#/model/stockCard';
import { user } from '#/model/user';
import type { Fields, Write } from '#/model/writes';
import { checkStockImportRows, type StockImportRow } from '#/reports/import/stock/checkStockImportRows';
import { assignStockColumn, detectStockColumns } from '#/reports/import/stock/stockColumns';
import { stockTemplate } from '#/reports/import/stock/stockTemplate';
import { holdsAll, lastStockUploadToday, stockUpload } from '#/reports/import/stock/stockUploads';
import { undoStockUpload, writeStockImportBatch } from '#/reports/import/stock/writeStockImportBatch';

/**
 * A fixed moment, so that what counts as today in the undo test doesn't depend on when the tests
 * run.
 */
const now = new Date('2026-12-30T10:00:00Z');
const card = (id: string, fields: object) => stockCard.read(id, { ...fields }, now);
/**
 * The id shows up in the paths of the writes, the name and role in the "yapan" of the movement.
 */
const owner = user.read('patron', { rol: 'patron', isletme: true, yetkiliAdi: 'Ayşe' }, now);
const repository = repositoryFor(owner);

// These names stand alone, with no rows below. "STOK" still becomes the quantity though its rule
// asks for amounts, and "Cinsi" becomes the category since no differing names speak for a product.
test.each([
  ['Ürün adı', 'ad'],
  ['Stok kodu', 'kod'],
  ['Barkod', 'barkod'],
  ['Marka', 'marka'],
  ['Model', 'model'],
  ['Kategori', 'kategori'],
  ['Birim', 'birim'],
  ['Miktar', 'miktar'],
  ['Alış fiyatı', 'alis'],
  ['Satış fiyatı', 'satis'],
  ['KDV', 'kdv'],
  ['Uyarı sınırı', 'kritik'],
  ['Ürün Barkodu', 'barkod'],
  ['Satış Fiyatı (KDV hariç)', 'satis'],
  ['Toplam Satış Miktarı', 'kullanma'],
  ['Toplam Maliyet', 'kullanma'],
  ['Alış Tutarı', 'kullanma'],
  ['Birim Fiyat', 'kullanma'],
  ['Brm', 'birim'],
  ['Br.', 'birim'],
  ['Br. Fiyat', 'kullanma'],
  ['STOK', 'miktar'],
  ['Stok Adı', 'ad'],
  ['Min. Stok', 'kritik'],
  ['Kodu', 'kod'],
  ['Ürün grubu', 'kategori'],
  ['Cinsi', 'kategori'],
  ['Raf', 'kullanma'],
  ['', 'kullanma'],
])('the column "%s" holds %s', (header, role) => {
  expect(detectStockColumns([[header]]).roles).toEqual([role]);
});

test('column names may stand below a title, and a product has one name', () => {
  // The title row is skipped, so the header is at index 1. "Ürün" holds a running number and loses
  // to "Ürün Adı", and the empty "Adet" loses to "Miktar".
  const table = [
    ['Stok listesi', '', ''],
    ['Ürün', 'Ürün Adı', 'Miktar', 'Adet'],
    ['1', 'Vana', '5', ''],
  ];
  expect(detectStockColumns(table)).toEqual({
    headerRow: 1,
    roles: ['kullanma', 'ad', 'miktar', 'kullanma'],
  });
  const ofAccounting = [
    ['Stok Adı', 'Giriş Miktarı', 'Çıkış Miktarı', 'Kalan Miktar', 'Alış Tarihi', 'Alış Fiyatı'],
    ['Stok Adı', 'Giren Miktar', 'Çıkan Miktar', 'Stok Miktarı', 'Toplam Alış', 'Alış'],
  ];
  // Together with the two rows above this makes six headers, which differ mostly in what they call
  // the stock on hand.
  for (const stock of ['Stok Mevcudu', 'Stok', 'Stok Adedi', 'Depo stok'])
    ofAccounting.push(['Stok Adı', 'Giriş Miktarı', 'Çıkış Miktarı', stock, 'Alış Tarihi', 'Alış Fiyatı']);
  for (const names of ofAccounting) {
    // The numbers fit together: 120 came, 95 went, 25 are left, and 9600 is 120 times 80. Just 25
    // and 80 may be used, as quantity and purchase price; the total must not pass for a price.
    const { roles } = detectStockColumns([names, ['Vana', '120', '95', '25', '9600', '80']]);
    // The joined names are the message, so a failure tells which of the headers it was.
    expect(roles, names.join()).toEqual(['ad', 'kullanma', 'kullanma', 'miktar', 'kullanma', 'alis']);
  }
  expect(detectStockColumns([['Ad', 'Miktar', 'Azami stok']]).roles).toEqual(['ad', 'miktar', 'kullanma']);
  const soldOnRequest = ['Parça seti', 'adet', 'Fiyat sorunuz'];
  // A product row made of words alone must not be taken for the column names.
  expect(detectStockColumns([['Ürün', 'Birim', 'Liste'], soldOnRequest]).headerRow).toBe(0);
  expect(detectStockColumns([['12', 'x']])).toEqual({ headerRow: -1, roles: ['kullanma', 'kullanma'] });
  // A role moves: the column that had "kod" becomes unused. Setting a column to "kullanma" leaves
  // the others as they are.
  expect(assignStockColumn(['ad', 'kod', 'kullanma'], 2, 'kod')).toEqual(['ad', 'kullanma', 'kod']);
  expect(assignStockColumn(['ad', 'kod', 'kullanma'], 1, 'kullanma')).toEqual(['ad', 'kullanma', 'kullanma']);
});

const headers = ['Ürün adı', 'Stok kodu', 'Barkod', 'Birim', 'Miktar', 'Alış', 'Satış', 'KDV', 'Uyarı'];
/**
 * Has to keep the order of the headers above, since the cells are placed by index.
 */
const names = ['ad', 'kod', 'barkod', 'birim', 'miktar', 'alis', 'satis', 'kdv', 'kritik'] as const;
type Cells = Partial<Record<(typeof names)[number], string>>;

/**
 * Builds a sheet from the given cells, with the rest blank. The header is row 1, so the first
 * product is row 2, and new cards get the ids k1, k2 and so on.
 */
function check(rows: Cells[], existing: StockCardRecord[] = []): StockImportRow[] {
  const table = [headers, ...rows.map((cells) => names.map((name) => cells[name] ?? ''))];
  let id = 0;
  return checkStockImportRows({ table, ...detectStockColumns(table), existing, newId: () => `k${++id}` });
}

// Covers the conversions in one row: the barcode loses its space, "MT." becomes "metre",
// "1.250,50" is rounded to 1251 whole lira, and the old rate of 18 becomes 20 with a note about
// it.
test('a row becomes a card', () => {
  const [row] = check([
    {
      ad: 'Vana',
      kod: 'VN-1',
      barkod: '869 000',
      birim: 'MT.',
      miktar: '1,1250',
      alis: '1.250,50',
      satis: '₺ 1.999',
      kdv: '%18',
      kritik: '5',
    },
  ]);
  expect(row).toEqual({
    row: 2,
    state: 'yeni',
    vatNote: 'KDV %18 → %20',
    card: card('k1', {
      ad: 'Vana',
      kod: 'VN-1',
      barkod: '869000',
      birim: 'metre',
      miktar: 1.125,
      alisFiyati: 1251,
      satisFiyati: 1999,
      kdv: 20,
      kritik: 5,
      kaynak: 'excel',
    }),
  });
  // A name is enough for a card; the unit, the quantity and the VAT rate fall back to their
  // defaults.
  expect(check([{ ad: 'Boru' }])[0]).toMatchObject({
    card: { birim: 'adet', miktar: 0, kdv: 20 },
    vatNote: '',
  });
});

test('a quantity may have its unit behind it, and "yok" is none', () => {
  // Each pair holds the cells and the fields expected from them. "5 mt." as a limit is read
  // because the quantity has already made the unit "metre".
  const rows: [Cells, object][] = [
    [{ miktar: '2 ad' }, { miktar: 2, birim: 'adet' }],
    [
      { miktar: '45 mt', kritik: '5 mt.' },
      { miktar: 45, birim: 'metre', kritik: 5 },
    ],
    [
      { miktar: '3 Pkt', birim: 'Paket' },
      { miktar: 3, birim: 'paket' },
    ],
    [
      { miktar: 'Yok', alis: '-', barkod: '...', birim: 'TK' },
      { miktar: 0, alisFiyati: 0, barkod: '', birim: 'takım' },
    ],
  ];
  // The index goes into the name, since equal names would be reported as repeats.
  const outcome = check(rows.map(([cells], row) => ({ ad: `Vana ${row}`, ...cells })));
  expect(outcome).toMatchObject(rows.map(([, card]) => ({ card })));
});

// Each case has one cell that can't be used. "5 kg" fails because the unit column says "adet", and
// "3 m²" because its raised number makes the unit unknown. A rate of "18,5" is half a point away
// from a whole number, far over the 0.01 allowed, while "5" is whole but not on the list.
test.each<[Cells, string]>([
  [{ kod: 'x' }, 'Ürün adı yok'],
  [{ birim: 'Koli' }, 'Birim tanınmadı: Koli'],
  [{ birim: 'm²' }, 'Birim tanınmadı: m²'],
  [{ miktar: '5 koli' }, 'Miktar okunamadı: 5 koli'],
  [{ miktar: '5 kg', birim: 'adet' }, 'Miktar okunamadı: 5 kg'],
  [{ miktar: '3 m²' }, 'Miktar okunamadı: 3 m²'],
  [{ miktar: '02.05.2026' }, 'Miktar okunamadı: 02.05.2026'],
  [{ miktar: '-5' }, 'Miktar okunamadı: -5'],
  [{ alis: '(5)' }, 'Fiyat okunamadı: (5)'],
  [{ alis: '45 €' }, 'Fiyat okunamadı: 45 €'],
  [{ satis: 'sorunuz' }, 'Fiyat okunamadı: sorunuz'],
  [{ kdv: '5' }, 'KDV 0, 1, 10 ya da 20 olmalı: 5'],
  [{ kdv: 'yok' }, 'KDV 0, 1, 10 ya da 20 olmalı: yok'],
  [{ kdv: '18,5' }, 'KDV 0, 1, 10 ya da 20 olmalı: 18,5'],
  [{ kritik: 'az' }, 'Uyarı sınırı okunamadı: az'],
])('%j: %s', (cells, message) => {
  // The case with just a code is there to lack a name. The others get one, or they would all stop
  // at "Ürün adı yok".
  const named = 'kod' in cells ? cells : { ad: 'Vana', ...cells };
  expect(check([named])).toEqual([{ row: 2, state: 'hatali', message }]);
});

test('sums and the untouched example of our template are no products', () => {
  const [names, example] = stockTemplate.rows as [string[], string[]];
  // Fills the row up with blank cells to the width of the template.
  const row = (ad: string, ...more: string[]) => [ad, ...more, ...names.slice(more.length + 1).map(() => '')];
  // One changed cell is enough: the row is no longer the untouched example and counts as a
  // product.
  const changed = example.map((cell) => (cell === '25' ? '3' : cell));
  // Row 1 holds the names, row 2 the example, and rows 3 and 4 are sums. "Toplam vana" in row 5
  // starts like a sum but is a product. Rows 6 and 7 are equal, so the second of them is a repeat.
  const table = [names, example, row('TOPLAM'), row('Genel Toplam:'), row('Toplam vana'), changed, changed];
  // A column added by the user must not keep the example from being recognized.
  const withOwnColumn = table.map((cells) => [...cells, '']);
  for (const one of [table, withOwnColumn]) {
    const columns = detectStockColumns(one);
    const outcome = checkStockImportRows({ table: one, ...columns, existing: [], newId: () => 'k' });
    expect(outcome.map(({ row, state }) => [row, state])).toEqual([
      [5, 'yeni'],
      [6, 'yeni'],
      [7, 'hatali'],
    ]);
  }
});

test('a product arrives once, whatever the file repeats and the stock has', () => {
  // The first card is archived and still counts as known. Its name differs from the row's in
  // capitals and spaces, which nameKey evens out.
  const existing = [
    card('a', { ad: 'Kombi  24 KW', aktif: false }),
    card('b', { ad: 'x', kod: 'AB 1' }),
    card('c', { ad: 'y', barkod: '869' }),
  ];
  const outcome = check(
    [
      { ad: 'KOMBİ 24 kw' },
      { ad: 'Pompa', kod: 'ab  1' },
      { ad: 'Pompa', kod: 'AB 1' },
      { ad: 'Fan', barkod: '8 6 9' },
      {},
      { ad: 'Vana', barkod: '1' },
      { ad: 'Dirsek', barkod: '1' },
      { ad: 'vana' },
    ],
    existing,
  );
  // The blank row 6 is missing here, and the numbers after it still fit the sheet. Row 4 repeats
  // the code of row 3 and is an error although the stock knows that code. Row 8 fails at its
  // barcode, and row 9 has the name of row 7 in small letters.
  expect(outcome.map((row) => [row.row, row.state, 'message' in row ? row.message : ''])).toEqual([
    [2, 'varOlan', ''],
    [3, 'varOlan', ''],
    [4, 'hatali', 'Stok kodu dosyada iki kez: AB 1'],
    [5, 'varOlan', ''],
    [7, 'yeni', ''],
    [8, 'hatali', 'Barkod dosyada iki kez: 1'],
    [9, 'hatali', 'Aynı ad dosyada iki kez: vana'],
  ]);
});

test('goods of one name are told apart by brand and size, and known again', () => {
  const load = (rows: string[][], existing: StockCardRecord[] = []) => {
    const table = [['Malzeme', 'Marka', 'Ölçü', 'Adet'], ...rows];
    return checkStockImportRows({ table, ...detectStockColumns(table), existing, newId: () => 'k' });
  };
  // The tuples are readonly, so they are spread into new arrays wherever a sheet is built.
  const [elbow, larger, boiler, second] = [
    ['Dirsek', '', '1/2"', '5'],
    ['Dirsek', '', '3/4"', '6'],
    ['Kombi', 'Nova', 'N 24', '2'],
    ['Kombi', 'Nova', 'N 28', '1'],
  ] as const;
  const cardsOf = (rows: StockImportRow[]) => rows.flatMap((row) => (row.state === 'yeni' ? [row.card] : []));
  // "Dirsek" stands in three rows, so each takes its size into the name, and the fourth row then
  // repeats the first. The boiler is alone and keeps its short name.
  const first = load([[...elbow], [...larger], [...boiler], [...elbow]]);
  expect(cardsOf(first).map(({ ad, model }) => [ad, model])).toEqual([
    ['Dirsek 1/2"', '1/2"'],
    ['Dirsek 3/4"', '3/4"'],
    ['Kombi', 'N 24'],
  ]);
  expect(first.at(-1)).toEqual({ row: 5, state: 'hatali', message: 'Aynı ad dosyada iki kez: Dirsek 1/2"' });
  // Now the elbow stands alone, and a second boiler beside the first.
  const next = load([[...larger], [...boiler], [...second]], cardsOf(first));
  expect(next.map(({ state }) => state)).toEqual(['varOlan', 'varOlan', 'yeni']);
  expect(cardsOf(next)[0]!.ad).toBe('Kombi Nova N 28');
});

test('prices in foreign money are none in lira', () => {
  // Gives the purchase price of a new card or the message of a wrong row, so both can be compared
  // in one list.
  const outcome = (...table: string[][]) =>
    checkStockImportRows({ table, ...detectStockColumns(table), existing: [], newId: () => 'k' }).map(
      (row) => (row.state === 'yeni' ? row.card.alisFiyati : 'message' in row && row.message),
    );
  // The currency counts row by row: 410 in dollars is refused, 0 is 0 in any money, and 90 in lira
  // is taken.
  expect(
    outcome(
      ['Ürün', 'Alış Fiyatı', 'Döviz'],
      ['Klima', '410', 'USD'],
      ['Fan', '0', 'USD'],
      ['Vana', '90', 'TL'],
    ),
  ).toEqual(['Fiyat okunamadı: 410 USD', 0, 90]);
  // A column that names lira itself is not touched by the currency in "Döviz".
  expect(outcome(['Ürün', 'Alış TL', 'Alış USD', 'Döviz'], ['Klima', '17.500', '410', 'USD'])).toEqual([
    17_500,
  ]);
  expect(outcome(['Ürün', 'Alış Fiyatı (TL)', 'Döviz'], ['Klima', '17.500', 'USD'])).toEqual([17_500]);
  // The rate of 42,50 is no currency; the sign comes from the column after it.
  expect(outcome(['Ürün', 'Alış Fiyatı', 'Döviz Kuru', 'Döviz'], ['Klima', '410', '42,50', '$'])).toEqual([
    'Fiyat okunamadı: 410 $',
  ]);
});

test('an upload goes in groups, and tells how far it came', async () => {
  // 400 cards are more than one group holds, so the upload needs a second commit.
  const cards = Array.from({ length: 400 }, (_, index) =>
    card(`k${index}`, { ad: `Ürün ${index}`, alisFiyati: 5, satisFiyati: 8 }),
  );
  const batches: (readonly Write[])[] = [];
  const arrived: string[] = [];
  const upload = writeStockImportBatch({
    cards,
    uploadId: 'yukleme',
    repository,
    // Collects the ids that were reported as written, to compare them with what was really
    // committed.
    onWritten: (group) => arrived.push(...group.map(({ id }) => id)),
    async commit(writes) {
      // The first group goes through and the second fails, like a connection lost on the way.
      if (batches.length === 1) throw new Error('no connection');
      batches.push(writes);
    },
  });
  await expect(upload).rejects.toThrow();
  // Just the first group is reported. If onWritten ran before its commit, the second group would
  // be counted here too. 480 writes for 160 cards are three for each.
  expect(arrived).toHaveLength(160);
  expect(batches[0]).toHaveLength(480);
  expect(batches[0]![0]).toMatchObject({
    path: 'users/patron/stok/k0',
    set: {
      ad: 'Ürün 0',
      aktarimId: 'yukleme',
      sonHareket: { tur: 'acilis', aciklama: "Excel'den ilk yükleme", yapan: 'Ayşe (patron)' },
    },
  });
});

test('only what nobody has used since is taken back, and only today', async () => {
  // "an" is given as an object with toDate. Unless told otherwise, the last movement is the
  // opening one, which means that nobody has used the card since.
  const moved = (id: string, aktarimId: string, time: string, tur = 'acilis') =>
    card(id, { aktarimId, sonHareket: { tur, an: { toDate: () => new Date(time) } } });
  // One card without an upload, one from the morning, three from noon, of which "d" has been used
  // since, and one from the day before.
  const cards = [
    card('eski', {}),
    moved('a', 'sabah', '2026-12-30T06:00:00Z'),
    moved('b', 'ogle', '2026-12-30T09:00:00Z'),
    moved('c', 'ogle', '2026-12-30T09:00:01Z'),
    moved('d', 'ogle', '2026-12-30T09:30:00Z', 'sarf'),
    moved('e', 'dun', '2026-12-29T09:00:00Z'),
  ];
  const last = lastStockUploadToday(cards, now)!;
  // The time is that of "c", the latest opening in the upload; the later use of "d" doesn't shift
  // it. "b" and "c" can be taken back, and "d" is counted as moved.
  expect(last).toEqual({
    id: 'ogle',
    time: new Date('2026-12-30T09:00:01Z'),
    untouched: [cards[2], cards[3]],
    moved: 1,
  });
  const rest = cards.filter((one) => !last.untouched.includes(one));
  // Of the noon upload just the used "d" is left, so there is nothing to take back, and the
  // morning one is the last again.
  expect(lastStockUploadToday(rest, now)?.id).toBe('sabah');
  expect(stockUpload(cards, '')).toBeUndefined();
  // While the rest of a long list is on its way to the phone, nothing is offered.
  const uploaded = new Set(['b', 'c', 'd']);
  // The first four cards lack "d", so the upload isn't complete there.
  expect([cards, cards.slice(0, 4)].map((known) => holdsAll(known, uploaded))).toEqual([true, false]);

  const written: Write[] = [];
  // void drops the number that push returns, so the function gives nothing back, as a commit
  // should.
  await undoStockUpload(last.untouched, repository, async (writes) => void written.push(...writes));
  expect(written.map(({ path }) => path)).toEqual(['users/patron/stok/b', 'users/patron/stok/c']);
  const { update } = written[0] as { update: Fields };
  // The card isn't deleted: its quantity goes to 0, it is archived, and the movement says it was a
  // correction.
  expect(update).toMatchObject({ miktar: 0, aktif: false, sonHareket: { tur: 'duzeltme' } });
  // So the mended list finds its products new, unless somebody has taken them out of the archive.
  expect([update, { ...update, aktif: true }].map((fields) => isTakenBack(card('b', fields)))).toEqual([
    true,
    false,
  ]);
});
