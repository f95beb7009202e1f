import { columnThatCounts, roleOfHeader } from '#/reports/import/importCells';
import type { ImportTable } from '#/reports/import/readImportTable';

export const stockColumnLabels = {
  ad: 'Ürün adı',
  kod: 'Stok kodu',
  barkod: 'Barkod',
  marka: 'Marka',
  model: 'Model',
  kategori: 'Kategori',
  birim: 'Birim',
  miktar: 'Miktar',
  alis: 'Alış fiyatı',
  satis: 'Satış fiyatı',
  kdv: 'KDV',
  kritik: 'Uyarı sınırı',
  kullanma: 'Kullanma',
};
export type StockColumn = keyof typeof stockColumnLabels;

/** Names that say outright that products stand below. */
const productName =
  /(stok|urun) (adi|ismi|tanimi)|malzeme (adi|ismi|aciklama|tanimi)|mal (adi|ismi)|(hizmet|parca) adi/;

/** "Satış fiyatı (KDV hariç)" is no VAT column, "Satış miktarı" and "Toplam maliyet" no price, and "Birim fiyat" no unit. */
const rules: [StockColumn, RegExp][] = [
  ['ad', productName],
  ['barkod', /barkod|ean|gtin/],
  ['kod', /(stok|urun|malzeme|mal|kart) kod|^kodu?$/],
  ['kullanma', /toplam|(alis|satis) (miktar|adedi|tutar)/],
  ['alis', /alis|maliyet|gelis/],
  ['satis', /satis|liste fiyat/],
  ['kdv', /kdv/],
  ['kritik', /uyari|kritik|\b(min|minimum|asgari)\b/],
  ['kullanma', /fiyat|tutar|bedel|deger/],
  ['birim', /birim|\bbrm?\b/],
  ['marka', /marka/],
  ['model', /model/],
  ['kategori', /kategori|grup|grubu|\b(turu?|cinsi?|sinifi?)\b/],
  ['miktar', /miktar|adet|mevcut|kalan|bakiye|fiili|\b(stok|stokta|eldeki|envanter)\b/],
  ['ad', /urun|malzeme|aciklama|parca|hizmet|isim|ismi|tanim|\badi?\b/],
];
/** What a name says that means just this; "Giriş miktarı" is no stock, and "Alış tarihi" no price. */
const outright: Partial<Record<StockColumn, RegExp>> = {
  ad: productName,
  miktar: /kalan|mevcut|bakiye|eldeki|fiili|stok miktari/,
  alis: /fiyat|maliyet/,
  satis: /fiyat/,
};
export const stockColumnForHeader = (header: string) => roleOfHeader(header, rules);

export interface StockColumns {
  /** The index of the row that holds the column names. */
  headerRow: number;
  /** One for each column; all but "kullanma" stand at one column at most. */
  roles: StockColumn[];
}

/** The names may stand below a title: of the first ten rows, the one that says most. */
export function detectStockColumns(table: ImportTable): StockColumns {
  const read = table.slice(0, 10).map((row) => row.map(stockColumnForHeader));
  const known = read.map((roles) => roles.filter((role) => role !== 'kullanma').length);
  const headerRow = Math.max(known.indexOf(Math.max(...known)), 0);
  const roles = read[headerRow] ?? [];
  const headers = table[headerRow] ?? [];
  return {
    headerRow,
    roles: roles.map((role, column) =>
      column === columnThatCounts(headers, roles, role, outright[role]) ? role : 'kullanma',
    ),
  };
}

/** Moves the role away from the column that had it. */
export const assignStockColumn = (
  roles: readonly StockColumn[],
  column: number,
  role: StockColumn,
): StockColumn[] =>
  roles.map((held, index) => {
    if (index === column) return role;
    return held === role ? 'kullanma' : held;
  });
