import { type ColumnRules, columnsByName } from '#/reports/import/importCells';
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

/**
 * The surest names stand first: "Giriş miktarı" is no stock beside "Stok mevcudu", nor "Alış tarihi" a price beside "Alış
 * fiyatı". "Satış fiyatı (KDV hariç)" is no VAT column, "Satış miktarı" and "Toplam maliyet" no price, and "Birim fiyat" no
 * unit.
 */
const rules: ColumnRules<StockColumn> = [
  [
    'ad',
    /(stok|urun) (adi|ismi|tanimi)|malzeme (adi|ismi|aciklama|tanimi)|mal (adi|ismi)|(hizmet|parca) adi/,
  ],
  ['barkod', /barkod|ean|gtin/],
  ['kod', /(stok|urun|malzeme|mal|kart) kod|^kodu?$/],
  ['kullanma', /toplam|(alis|satis) (miktar|adedi|tutar)/],
  ['alis', /maliyet|(alis|gelis).*fiyat|fiyat.*(alis|gelis)/],
  ['alis', /alis|gelis/],
  ['satis', /satis.*fiyat|fiyat.*satis|liste fiyat/],
  ['satis', /satis/],
  ['kdv', /kdv/],
  ['kritik', /uyari|kritik|\b(min|minimum|asgari)\b/],
  ['kullanma', /fiyat|tutar|bedel|deger/],
  ['birim', /birim|\bbrm?\b/],
  ['marka', /marka/],
  ['model', /model/],
  ['kategori', /kategori|grup|grubu|\b(turu?|cinsi?|sinifi?)\b/],
  ['miktar', /mevcu[dt]|kalan|bakiye|fiili|\beldeki\b|stok miktari/],
  ['miktar', /^(guncel )?stok(ta)?( adet| adedi)?$/],
  ['miktar', /^(?!.*(giris|giren|cikis|cikan|devir)).*(miktar|adet|\b(stok|stokta|envanter)\b)/],
  ['miktar', /miktar|adet|\b(stok|stokta|envanter)\b/],
  ['ad', /urun|malzeme|aciklama|parca|hizmet|isim|ismi|tanim|\badi?\b/],
];

export interface StockColumns {
  /** The index of the row that holds the column names. */
  headerRow: number;
  /** One for each column; all but "kullanma" stand at one column at most. */
  roles: StockColumn[];
}

export function detectStockColumns(table: ImportTable): StockColumns {
  const named = columnsByName(table, rules, () => true);
  if (!named) return { headerRow: 0, roles: (table[0] ?? []).map(() => 'kullanma') };
  const { headerRow, roles } = named;
  return { headerRow, roles };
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
