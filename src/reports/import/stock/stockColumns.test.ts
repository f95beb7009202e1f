/*
 * Checks which role each column gets from its name and from the cells below it, and what the page
 * then asks. The long table pairs column names with sample cells, and listOf makes both the sheet
 * and the expected roles from such a line. The later tests build small sheets by hand for cases
 * where the content decides: codes below a product name, sums beside the names, and prices below
 * an unknown name.
 */
import { expect, test } from 'vitest';
import { listOf } from '#/reports/import/columnLists.test.support';
import {
  detectStockColumns,
  mayLackPrices,
  stockColumnLabels,
  stockColumnQuestion,
} from '#/reports/import/stock/stockColumns';

/**
 * The keys that are also roles in stockColumnLabels hold cells fit for that role. The others, such
 * as "sayı" or "gün", are columns that have to end up unused. Gaps, "-", units and lira signs are
 * mixed in, since a column must keep its role in spite of a few odd cells.
 */
const cells = {
  ad: ['Üç yollu vana', 'Fan motoru', 'R32 gaz', 'Te'],
  'başka kod': ['ZX1', 'ZX2', 'ZX3', 'ZX4'],
  kod: ['0020119390', 'KMB-102', 'KMB-103', 'VN 12'],
  barkod: ['8690000000012', '8690000000013', '8690000000014', '8690000000015'],
  model: ['1/2"', '20 mm', '3x2,5', ''],
  kategori: ['Isıtma', 'Isıtma', 'Klima', 'Isıtma'],
  birim: ['AD', 'AD', 'KG', 'AD'],
  miktar: ['25', '3 ad', '-', '0'],
  kritik: ['5', '1', '2', '3'],
  alis: ['800', '1.250,50', '45 TL', ''],
  satis: ['₺ 1.600', '2.500', '90', ''],
  kdv: ['20', '%20', '10', '20'],
  oran: ['10', '10', '20', '10'],
  sayı: ['120', '95', '12', '50'],
  'başka sayı': ['24', '3', '1', '2'],
  gün: ['10.12.2025', '11.12.2025', '', '1.2.2026'],
  yer: ['Raf A', 'Raf B', 'Raf A', 'Raf A'],
  boş: ['', '', '', ''],
};

// In each pair the column name stands on the left and the key of its cells on the right. Many
// lines set two rivals side by side: "Koli İçi Adet" must lose to "Miktar", and "Alış İskonto" to
// "Alış". Two columns that are both called "Miktar" leave the quantity open, while an empty
// "Sayılan Miktar" gives way to the filled "Sistem Miktarı".
test.each([
  'Parça Kodu=kod; Açıklama=ad; Adedi=miktar; Son Alış Fiyatı=alis',
  'Ürün Kodu=kod; Ürün Adı=ad; Koli İçi Adet=sayı; Miktar=miktar',
  'Malzemenin Kodu=kod; Malzemenin Adı=ad; Maksimum Stok=sayı; Min. Stok=kritik; Stok=miktar',
  'StokKodu=kod; StokAdi=ad; AlisFiyat=alis; SatisFiyat1=satis; KdvOrani=kdv; MevcutMiktar=miktar',
  'Ürün Barkodu=barkod; Tedarikçi Kodu=kod; Yedek Parça=ad; Adet=miktar',
  'Malzeme=ad; Giren=sayı; Çıkan=başka sayı; Kalan=miktar; Son Alış=gün; Son Satış=gün',
  'Stok Adı=ad; Rezerve Stok=sayı; Fiili Stok=miktar; Alış Tarihi=gün; Alış İskonto=başka sayı; Alış=alis',
  'Stok Adı=ad; Toplam Alış=sayı; Eski Alış Fiyatı=başka sayı; Alış Fiyatı=alis; Alış KDV=kdv',
  'Ürün=ad; Montajlı Satış Fiyatı=sayı; Satış Fiyatı (TL)=satis; İlk Alış Fiyatı=başka sayı; Son Alış Fiyatı=alis',
  'Ürün Adı=ad; Piyasa Satış Fiyatı (KDV Dahil)=sayı; Satılacak Fiyat (KDV Dahil)=satis',
  'Ürün=ad; Koli Alış=sayı; Adet Alış=alis; Piyasa Satış Fiyatı=başka sayı; Satış Fiyatı (KDV Dahil)=satis',
  "Ürün=ad; Satış Vergisi=kdv; Alış KDV=oran; KDV'li Alış=alis",
  'Tedarikçi Stok Kodu=başka kod; Stok Kodu=kod; Stok Adı=ad; Miktar=miktar',
  'Parça Kodu=kod; Parça Adı=ad; Liste Fiyatı (EUR)=sayı; Fiyat $=başka sayı',
  'MALIN CiNSi=ad; BiRiM=birim; MiKTAR=miktar; GELiŞ FiYATI=alis',
  'Ürün Adı=ad; Cinsi=kategori; Stok Yeri=yer; Stok=miktar',
  'Ürün Grubu=kategori; Ürün=ad; Aylık Satış=sayı; Satış=satis',
  'Stok Adı=ad; Sistem Miktarı=sayı; Sayılan Miktar=başka sayı',
  'Stok Adı=ad; Miktar=sayı; Miktar=başka sayı',
  'Stok Adı=ad; Sistem Miktarı=miktar; Sayılan Miktar=boş',
  'Eşya=yer; Miktar=miktar',
  'Malzeme=ad; Liste Fiyatı=sayı; İskonto=oran; Net Alış=alis; Benim Satış=satis',
  'Malzeme=ad; Bu Ay Satış=sayı; Liste Fiyatı=satis; Son 30 Gün Alış=başka sayı',
  'Malzeme=ad; Satış=sayı; Satış Fiyatı=satis; Alış=başka sayı; Alış Fiyatı=alis',
  'Stok Adı=ad; Liste Fiyatı=satis; Önceki Maliyet=sayı; Güncel Maliyet=alis; Satış İskonto=oran',
  'Stok Adı=ad; Depo Miktarı=sayı; Araç Miktarı=başka sayı; Toplam Miktar=miktar',
  'Ürün Adı=ad; Stok=miktar; Adet=sayı',
  'Malzeme=yer; Tanımı=ad; Sayısı=miktar',
  'Ürün=yer; Malzeme=ad; Devir Miktarı=sayı; Depo Adt=miktar',
  'Kullanılan Malzeme=ad; Miktar=miktar',
  'Tedarikçi Kodu=başka kod; Parça Kodu=kod; Ürün Adı=ad; Minimum Stok Miktarı=kritik; Kritik Durum=yer',
  'Stok Adı=ad; Ölçü Birimi=birim; 2. Birim=yer; Miktar=miktar',
  'Üretici Kodu=başka kod; Kodu=kod; Malzeme=ad; Ölçü Birimi=birim; Çapı=model',
])('%s', (line) => {
  const { table, roles } = listOf(line, cells, stockColumnLabels);
  expect(detectStockColumns(table)).toEqual({ headerRow: 0, roles });
});

// The names stand in the second column each time. Below "Ürün" the codes fail the check for names,
// so "Açıklama" becomes the product.
test('"Ürün" is the product, but no code if the names stand elsewhere', () => {
  const rows = cells.kod.map((code, row) => [code, cells.ad[row]!]);
  expect(detectStockColumns([['Ürün', 'Açıklama'], ...rows]).roles).toEqual(['kullanma', 'ad']);
  expect(detectStockColumns([['Açıklama', 'Ürün'], ...rows]).roles).toEqual(['kullanma', 'ad']);
  // "Klima" repeats, so the rule for names that differ doesn't take it. The next rule accepts
  // repeated names below "Ürün" and stands before the one for "Açıklama", so "Ürün" still wins.
  const repeated = [
    ['Duvar tipi', 'Klima'],
    ['Salon tipi', 'Klima'],
  ];
  expect(detectStockColumns([['Açıklama', 'Ürün'], ...repeated]).roles).toEqual(['kullanma', 'ad']);
  // Short goods with digits count as names here, through the last rule for "ad".
  expect(detectStockColumns([['Malzeme'], ['3x2,5 NYM'], ['R32']]).roles).toEqual(['ad']);
});

// One number among the names doesn't keep the first row from being the header. In the second sheet
// both rows are products, so the result is -1.
test('the sum of a list may stand beside its column names, and a row of numbers holds none', () => {
  const names = ['Ürün Adı', 'Adet', 'Alış Fiyatı', '', 'Toplam:', '12.500'];
  const product = ['Yedek parça seti', '5', 'adet', '2.500', '', ''];
  expect(detectStockColumns([names, product]).headerRow).toBe(0);
  expect(detectStockColumns([product, product]).headerRow).toBe(-1);
});

// No rule knows "Perakende", and 320 may be a price. "Koli" is known to be a box size, so its 320
// raises no doubt. "Boy" is unknown too, but its 12 isn't taken for a price.
test('sums below a name that no rule knows may be prices', () => {
  const lacks = (...table: string[][]) => mayLackPrices(table, detectStockColumns(table));
  expect(lacks(['Ürün', 'Adet', 'Perakende'], ['Üç yollu vana', '3', '320'])).toBe(true);
  expect(lacks(['Ürün', 'Adet', 'Koli'], ['Üç yollu vana', '3', '320'])).toBe(false);
  expect(lacks(['Ürün', 'Adet', 'Boy'], ['Üç yollu vana', '3', '12'])).toBe(false);
});

// The left text is the row of column names, the right one the question, empty if there is nothing
// to ask. A plain "Fiyat" is asked about while no column holds the sale price, even if "Geliş"
// already gives the purchase price. Prices in euros, old prices and price dates aren't offered.
test.each([
  ['Ürün Adı; Miktar; Alış', ''],
  [
    'Malzeme; Adet; Geliş; Fiyat',
    '"Fiyat" alış fiyatı mı, satış fiyatı mı? Aşağıdan seç, yoksa kullanılmaz.',
  ],
  ['Malzeme; Adet; Fiyat; Satış', ''],
  ['Ürün Adı; Kaç tane; Satış', 'Miktar sütunu bulunamadı. Varsa aşağıdan seç.'],
  [
    'Ürün Adı; Miktar; Birim Fiyat',
    '"Birim Fiyat" alış fiyatı mı, satış fiyatı mı? Aşağıdan seç, yoksa kullanılmaz.',
  ],
  ['Ürün Adı; Miktar; Fiyat (€); Eski fiyat; Fiyat tarihi', ''],
  // The page asks for the product first.
  ['Eşya; Fiyat', ''],
])('what the page asks about "%s"', (line, question) => {
  const names = line.split('; ');
  expect(stockColumnQuestion(names, detectStockColumns([names]).roles)).toBe(question);
});
