import type { TextRow } from '#/kit/xlsx/readXlsxRows';
import { columnThatCounts, isBlankRow, roleOfHeader } from '#/reports/import/importCells';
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
 * "Müşteri kodu" and "Müşteri no" are no part of anybody's name, and "Vergi numarası" is no phone; "İletişim" is no name,
 * but "İletişim kişisi" is.
 */
const rules: [CustomerColumn, RegExp][] = [
  ['kullanma', /\b(sira|kayit|id|kodu?|musteri no)\b|musteri numarasi|vergi|kimlik/],
  ['adres', /adres|address|mahalle|sokak|cadde|\b(mah|semt|ilce|il|sehir|konum)\b/],
  ['tel', /telefon|gsm|phone|numara|mobil|iletisim(?! kisi)|\b(tel|cep)\b/],
  ['bakiye', /bakiye|borc|alacak|veresiye|kalan/],
  ['not', /aciklama|notlar|bilgi|cihaz|model|\bnotu?\b/],
  ['ad', /soyad|soyisim|isim|ismi|musteri|unvan|firma|name|\badi?\b/],
];
const customerColumnForHeader = (header: string) => roleOfHeader(header, rules);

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

export function detectCustomerColumns(table: ImportTable): CustomerColumns {
  const width = table[0]?.length ?? 0;
  let best = { headerRow: -1, roles: [] as CustomerColumn[], known: 0 };
  for (const [index, row] of table.slice(0, 10).entries()) {
    // A row with a phone number is a customer.
    if (row.some(looksLikePhoneCell)) continue;
    const roles = row.map(customerColumnForHeader);
    const known = roles.filter((role) => role !== 'kullanma').length;
    if (known > best.known) best = { headerRow: index, roles, known };
  }
  const { headerRow, roles, known } = best;
  if (known >= 2 || (known === 1 && width <= 2)) {
    return { headerRow, roles: withOneBalance(table[headerRow]!, roles) };
  }
  return { headerRow: null, roles: rolesByContent(table, width) };
}

/** Who has paid still has all that he ever bought under "Borç"; "Alacak bakiye" is what the firm owes him. */
function withOneBalance(headers: TextRow, roles: readonly CustomerColumn[]): CustomerColumn[] {
  const balance = columnThatCounts(headers, roles, 'bakiye', /(?<!alacak )bakiye|kalan/);
  return roles.map((role, column) => (role === 'bakiye' && column !== balance ? 'kullanma' : role));
}

/** A list without column names: the numbers and the names show themselves. */
function rolesByContent(table: ImportTable, width: number): CustomerColumn[] {
  const sample = table.filter((row) => !isBlankRow(row)).slice(0, 30);
  const columns = Array.from({ length: width }, (_, column) => sample.map((row) => row[column] ?? ''));
  const isMostly = (cells: readonly string[], fits: (cell: string) => boolean) =>
    cells.filter(fits).length > cells.length / 2;
  const phones = columns.findIndex((cells) => isMostly(cells.filter(Boolean), looksLikePhoneCell));
  const names = columns.findIndex((cells, column) => column !== phones && isMostly(cells, holdsLetter));
  return columns.map((_, column) => {
    if (column === phones) return 'tel';
    return column === names ? 'ad' : 'kullanma';
  });
}
