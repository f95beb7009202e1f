/*
 * Finds out which column of a sheet holds what, from the column names and from the cells below
 * them. detectStockColumns looks for the row of names and gives each column a role by way of the
 * ordered rules. stockColumnQuestion and mayLackPrices then read that result and tell what may
 * still be missing, and assignStockColumn applies a choice made by hand. The patterns are matched
 * against normalized names, so they are written in small letters without Turkish signs: "alis",
 * not "Alış".
 */
import { normalizeColumnName } from '#/reports/import/columnName';
import {
  allOf,
  type ColumnRules,
  columnsBelow,
  findNamesRow,
  holdsFew,
  isAmountCell,
  isNameCell,
  mostly,
  mostlyDiffer,
  rolesOfColumns,
  unknownSums,
} from '#/reports/import/columnRules';
import { isNumberCell } from '#/reports/import/importCells';
import type { ImportTable } from '#/reports/import/readImportTable';
import { parseImportVat } from '#/reports/import/stock/parseImportVat';

/**
 * The keys are the roles and StockColumn is made from them, so a new role starts here and then
 * needs a rule to be found.
 */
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

const amounts = mostly(isAmountCell);
const names = mostly(isNameCell);
/**
 * "Klima" in each row is a name, but names that hardly differ are more likely a group than the
 * products.
 */
const ownNames = allOf(names, mostlyDiffer);
const words = mostly((cell) => /\p{L}/u.test(cell));
/**
 * An empty cell passes as well, because parseImportVat reads it as 20.
 */
const rates = mostly((cell) => parseImportVat(cell) !== null);
/** "3x2,5 NYM" and "R32" are goods, "KMB-101" is a code. */
const shortNames = mostly((cell) => /\p{L}/u.test(cell) && !/^\S*\d{3}\S*$/.test(cell));

/**
 * A piece for larger patterns, with room for endings: "urunler", "malzemenin". It has no word
 * boundary at its end, so whatever uses it has to say what may follow.
 */
const goods = String.raw`\b(urun|stok|malzeme|mal|parca|hizmet|mamul|emtia|kart)(lar|ler)?(in|nin|un)?`;
/**
 * Matches a name made of such words alone: "malzeme", "yedek parca". "urun grubu" isn't one.
 */
const goodsAlone = new RegExp(`^(yedek |${goods} ?)+$`);
const kinds = /\b(turu?|cinsi?|sinifi?)\b/;
/** No price of today in lira, whatever else the name says. */
const otherPrices = /tutar|tarih|\beski\b(?!.*stok)|\b(usd|eur|euro|dolar|doviz|para|kur)\b/;

/**
 * A VAT column, not a price that mentions VAT: "Satış Fiyatı (KDV hariç)" fails here and stays a
 * price.
 */
const vat = /^(?!.*(dahil|haric|fiyat)).*(kdv|vergi)/;

/**
 * Each rule has a role, a pattern for the name and, where the name isn't enough, a check of the
 * cells. The order carries meaning: narrow patterns stand before wide ones, and "kullanma" rules
 * catch look-alikes first. "Alış Tarihi" is set aside by otherPrices before a rule for "alis" can
 * claim it, and "Koli İçi Adet" by "koli" before "miktar". A pattern may come twice: after "kdv"
 * has taken one VAT column, the same pattern under "kullanma" keeps a second one from passing for
 * a price.
 */
const rules: ColumnRules<StockColumn> = [
  ['ad', new RegExp(`${goods} (adi?|isi?mi?)\\b`)],
  ['barkod', /barkod|\b(ean|gtin)\b/],
  ['kullanma', otherPrices],
  ['kullanma', /iskonto|\bisk\b|indirim|\bid\b|^(?!.*fiyat).*\b(ay|yil|hafta|gun)(l[iu]k)?\b/],
  ['kullanma', /\b(grup|marka|kategori|depo|raf|ozel|muhasebe) kod|\b(seri|lot|parti) no|stok yeri/],
  ['kod', /\b(stok|urun|malzeme|mal|kart)\w* (kod|no\b|numara)|^(parca )?kodu?$/, mostlyDiffer],
  ['kod', /\b(kodu?|sku)\b|\b(parca|ref|artikel)\w* (no\b|numara)/, mostlyDiffer],

  [
    'kullanma',
    /(alis|satis|stok) deger|(alis|satis) (miktar|ade[dt]|sayi)|toplam(?! ((stok|miktar|ade[dt]|mevcu)\w* ?)+$)/,
  ],
  ['kdv', /^kdv( orani?)?$/],
  ['kdv', vat, rates],
  ['kullanma', vat, rates],
  ['alis', /^(?!.*onceki).*(\b(alis|alim|alma|gelis|maliyet).*fiyat|fiyat.*(alis|gelis))/],
  ['alis', /^alis$|^(?!.*onceki).*maliyet/],
  ['alis', /alis|gelis|maliyet/, amounts],
  ['satis', /sati(s|lacak).*fiyat|fiyat.*satis/],
  ['satis', /satis/, amounts],
  ['satis', /^satis$|liste fiyat/],
  ['kritik', /^(?!.*(fiyat|siparis|durum)).*(uyari|kritik|emniyet|\b(min|minimum|asgari)\b)/],
  ['kullanma', /fiyat|bedel|deger/],
  ['birim', /birim|\bbrm?\b/, words],
  ['marka', /marka/],
  ['model', /model/],
  ['model', /\b(olcu|eba[td]|boyut|kesit|capi?\b)/, mostly((cell) => /\d/.test(cell))],
  ['kategori', /kategori|grup|grubu/],

  // What came, went or is to come, what a box holds, and the most there may be.
  [
    'kullanma',
    /giris|giren|gelen|cikis|cikan|giden|alinan|satilan|siparis|rezerv|gerek|eksik|koli|kutu|paket|ambalaj|\bici\b|azami|\bma(x|ks)/,
  ],
  [
    'miktar',
    /mevcu[dt]|kalan|bakiye|fiili|\belde|\bstokta|(stok|guncel) (miktar|stok)|donem sonu|kapanis/,
    amounts,
  ],
  ['miktar', /^stok( ade[dt]i?)?$/, amounts],
  ['miktar', /^(miktar|ade[dt])i?$/],
  ['miktar', /toplam/, amounts],
  [
    'miktar',
    /^(?!.*(devir|devreden|donem basi|acilis|eski|onceki)).*(miktar|ade[dt]|\b(stok|adt|ad|envanter)\b)/,
    amounts,
  ],
  ['miktar', /miktar|ade[dt]|stok|devir|\bsayi/, amounts],

  ['ad', /^(adi?|isi?mi?|tanimi?)$/, names],
  ['ad', goodsAlone, ownNames],
  ['ad', goodsAlone, names],
  ['kategori', kinds, (cells) => !ownNames(cells, 0)],
  ['ad', /^(?!.*kisa).*(\b(adi?|isi?mi?)\b|tanim|aciklama|cins)/, ownNames],
  ['ad', /urun|malzeme|parca|hizmet|isi?mi?\b/, ownNames],
  ['ad', goodsAlone, shortNames],
];

export interface StockColumns {
  /** The index of the row that holds the column names; -1 when every row is a product. */
  headerRow: number;
  /** One for each column; all but "kullanma" stand at one column at most. */
  roles: StockColumn[];
}

export function detectStockColumns(table: ImportTable): StockColumns {
  // A row with more than a few numbers is a product, not the column names.
  const headerRow = findNamesRow(table, rules, (row, known) => holdsFew(row, known, isNumberCell))?.headerRow;
  // Without names nothing is guessed: two columns give two "kullanma", and the roles are left to
  // be chosen by hand.
  if (headerRow === undefined) return { headerRow: -1, roles: (table[0] ?? []).map(() => 'kullanma') };
  // Two columns named "Miktar" are expected to leave that role empty, which makes
  // stockColumnQuestion ask for it.
  const roles = rolesOfColumns<StockColumn>(columnsBelow(table, headerRow), rules, {
    joins: () => false,
    asked: ['miktar'],
  });
  return { headerRow, roles };
}

/** What the page has to ask, since the rules don't know. */
export function stockColumnQuestion(names: readonly string[], roles: readonly StockColumn[]): string {
  // With no product column, the quantity and the prices are not asked about yet.
  if (!roles.includes('ad')) return '';
  const questions: string[] = [];
  if (!roles.includes('miktar')) questions.push('Miktar sütunu bulunamadı. Varsa aşağıdan seç.');
  // Names and roles are matched by index, so both have to come from the same sheet. Just the first
  // unused price column is named.
  const price = names.find((name, column) => {
    const normalized = normalizeColumnName(name);
    return roles[column] === 'kullanma' && /fiyat/.test(normalized) && !otherPrices.test(normalized);
  });
  // If the sale price has its column, a further "Fiyat" is left alone.
  if (price && !roles.includes('satis')) {
    questions.push(`"${price}" alış fiyatı mı, satış fiyatı mı? Aşağıdan seç, yoksa kullanılmaz.`);
  }
  return questions.join(' ');
}

/** Prices may stand below a name that no rule knows: "Perakende". */
export const mayLackPrices = (table: ImportTable, { headerRow, roles }: StockColumns) =>
  unknownSums(columnsBelow(table, headerRow), roles, rules).length > 0;

/** Moves the role away from the column that had it. */
export const assignStockColumn = (
  roles: readonly StockColumn[],
  column: number,
  role: StockColumn,
): StockColumn[] =>
  roles.map((held, index) => {
    // Giving "kod" to the third of ad, kod, kullanma makes ad, kullanma, kod. The given array
    // stays unchanged.
    if (index === column) return role;
    return held === role ? 'kullanma' : held;
  });
