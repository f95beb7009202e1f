import type { TextRow } from '#/kit/xlsx/readXlsxRows';
import { isSideOfBalance } from '#/reports/import/customers/importedBalance';
import {
  type ColumnRules,
  columnsByName,
  isBlankRow,
  normalizeImportText,
} from '#/reports/import/importCells';
import type { ImportTable } from '#/reports/import/readImportTable';

export const customerColumnLabels = {
  kullanma: 'Kullanma',
  ad: 'Ad / soyad',
  tel: 'Telefon',
  adres: 'Adres',
  not: 'Not',
  bakiye: 'Açık bakiye',
};
export type CustomerColumn = keyof typeof customerColumnLabels;

/**
 * "Müşteri kodu" and "Müşteri no" are no part of anybody's name, and "Vergi numarası" is no phone, but "Vergi ünvanı" is a
 * name; "İletişim" is none, but "İletişim kişisi" is. Who has paid still has all that he ever bought under "Borç", and
 * "Alacak bakiye" is what the firm owes him: the surest name of a balance stands first.
 */
const rules: ColumnRules<CustomerColumn> = [
  ['kullanma', /\b(sira|kayit|id|kodu?|musteri no)\b|musteri numarasi|(vergi|kimlik)(?! unvan)/],
  ['adres', /adres|address|mahalle|sokak|cadde|\b(mah|semt|ilce|il|sehir|konum)\b/],
  ['tel', /telefon|gsm|phone|numara|mobil|iletisim(?! kisi)|\b(tel|cep)\b/],
  ['bakiye', /(?<!alacak )bakiye(?! alacak$)|kalan/],
  ['bakiye', /bakiye|borc|alacak|veresiye/],
  ['not', /aciklama|notlar|bilgi|cihaz|model|\bnotu?\b/],
  ['ad', /soyad|soyisim|isim|ismi|musteri|unvan|firma|name|\badi?\b/],
];

const holdsLetter = (cell: string) => /[a-zçğıöşü]/i.test(cell) || cell.includes('İ');

function looksLikePhoneCell(cell: string): boolean {
  const digits = cell.replace(/\D/g, '').length;
  return digits >= 10 && digits <= 13 && !holdsLetter(cell);
}

export interface CustomerColumns {
  /** The index of the row that holds the column names; null when every row is a customer. */
  headerRow: number | null;
  /** One for each column; names, phones, addresses and notes may lie in several. */
  roles: CustomerColumn[];
}

const isMostly = (cells: readonly string[], fits: (cell: string) => boolean) =>
  cells.filter(fits).length > cells.length / 2;

export function detectCustomerColumns(table: ImportTable): CustomerColumns {
  const width = table[0]?.length ?? 0;
  const holdPhones = sampleColumns(table).map((cells) => isMostly(cells, looksLikePhoneCell));
  const namesPhones = (row: TextRow) => row.some((cell, column) => holdPhones[column] && holdsLetter(cell));
  // Where most have a phone number, "Ak Mobilya" in "Lale Mah." is a customer without one.
  const isCustomer = (row: TextRow) =>
    row.some(looksLikePhoneCell) || (holdPhones.includes(true) && !namesPhones(row));
  const names = table.map((row) => (isCustomer(row) ? [] : row));
  const named = columnsByName(names, rules, (role) => role === 'bakiye');
  const byContent = rolesByContent(table);
  if (named) {
    const { headerRow, roles, used, isKnown } = named;
    // One used name is enough where the others know more than the content shows: "Vergi no" is no phone, "Tlf" may be.
    const knowsMore =
      isKnown.filter(Boolean).length >= 2 &&
      byContent.every((role, column) => role === 'kullanma' || isKnown[column]);
    if (width <= 2 || used >= 2 || knowsMore) {
      return { headerRow, roles: withSideOfBalance(table, headerRow, roles) };
    }
  }
  return { headerRow: null, roles: byContent };
}

/** Names of a column that says whose a balance is. "Sınıfı" and "Fiyat grubu" hold A and B as well. */
const sideNames = /^$|\b(b a|a b)\b|borc.*alacak|alacak.*borc|bakiye/;

/** "B/A" behind the balance belongs to it. */
function withSideOfBalance(table: ImportTable, headerRow: number, roles: CustomerColumn[]): CustomerColumn[] {
  const balance = roles.indexOf('bakiye');
  if (balance < 0) return roles;
  const side = table[headerRow]!.findIndex((name, column) => {
    if (column <= balance || !sideNames.test(normalizeImportText(name))) return false;
    const cells = table.slice(headerRow + 1).map((row) => row[column] ?? '');
    return isMostly(cells.filter(Boolean), isSideOfBalance);
  });
  return roles.map((role, column) => (column === side ? 'bakiye' : role));
}

/** As many cells of each column as show what it holds. */
function sampleColumns(table: ImportTable): string[][] {
  const sample = table.filter((row) => !isBlankRow(row)).slice(0, 30);
  return (table[0] ?? []).map((_, column) => sample.map((row) => row[column] ?? ''));
}

/** A list without column names: the numbers and the names show themselves. */
function rolesByContent(table: ImportTable): CustomerColumn[] {
  const columns = sampleColumns(table);
  const phones = columns.findIndex((cells) => isMostly(cells.filter(Boolean), looksLikePhoneCell));
  const names = columns.findIndex((cells, column) => column !== phones && isMostly(cells, holdsLetter));
  return columns.map((_, column) => {
    if (column === phones) return 'tel';
    return column === names ? 'ad' : 'kullanma';
  });
}
