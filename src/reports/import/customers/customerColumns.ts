import type { TextRow } from '#/kit/xlsx/readXlsxRows';
import { normalizeColumnName } from '#/reports/import/columnName';
import {
  allOf,
  type ColumnRules,
  columnsBelow,
  filledOf,
  findNamesRow,
  holdsFew,
  type ImportColumn,
  isAmountCell,
  isNameCell,
  mostly,
  mostlyDiffer,
  rolesOfColumns,
  unknownSums,
} from '#/reports/import/columnRules';
import {
  columnsOfNames,
  contact,
  mostHaveOne,
  ofFirm,
  oneName,
  surname,
  who,
} from '#/reports/import/customers/customerNames';
import { isSideOfBalance, parseImportedBalance } from '#/reports/import/customers/importedBalance';
import { isPhoneCell } from '#/reports/import/customers/importedPhones';
import { holdsNothing, isNumberCell, parseWholeLira } from '#/reports/import/importCells';
import type { ImportTable } from '#/reports/import/readImportTable';

export const customerColumnLabels = {
  kullanma: 'Kullanma',
  ad: 'Ad / soyad',
  tel: 'Telefon',
  adres: 'Adres',
  not: 'Not',
  bakiye: 'Açık bakiye',
  odenen: 'Ödediği',
};
export type CustomerColumn = keyof typeof customerColumnLabels;

const holdsLetter = (cell: string) => /\p{L}/u.test(cell);
const amounts = mostly(isAmountCell);
/** One amount is enough: "ödedi" beside it is told row by row. */
const money = (cells: readonly string[]) => cells.some((cell) => parseImportedBalance(cell) !== null);
const names = mostly(isNameCell);
const ownNames = allOf(names, mostlyDiffer);
/** "iPhone 13" below "Telefon modeli" is none. */
const phoneDigits = mostly((cell) => /(\d\D*){7}/.test(cell));
const phones = mostly(isPhoneCell);

const wholeName = `^(?!.*(${contact})).*\\b(adi?|isi?mi?)\\b.*\\bsoy`;

const rules: ColumnRules<CustomerColumn> = [
  [
    'kullanma',
    /\b(sira|kayit|id|kodu?|vkn|vn|tc|tckn)\b|(vergi|kimlik)(?!.*unvan)|\be ?posta|mail|\b(kep|web)|iban|banka/,
  ],
  ['kullanma', new RegExp(`${who} (no|numara)`)],
  ['kullanma', /temsilci|teknisyen|personel|\busta|kefil|plasiyer|^(?!.*tel).*\bfa(x|ks)/],
  ['tel', /telefon|gsm|mobil|\b(phone|tel|cep)\b/, phoneDigits],
  ['adres', /adres|address|mahalle|sokak|cadde|\b(mah|koyu?|semti?|ilce(si)?|ili?|sehi?ri?|konumu?|city)\b/],
  // Serial and contract numbers may look like them.
  ['tel', /^(?!.*\bseri\b).*(numara|(irtibat|iletisim)(?! kisi))/, phones],
  ['tel', /^(?!.*\bseri\b)/, phones],

  // Carried over, overdue and foreign balances, and what somebody may owe at most.
  [
    'kullanma',
    /^(?=.*(bakiye|borc|alaca)).*(dev(ir|re)|donem|vade|gecik|gecen|bekle|\b(usd|eur|euro|dolar|doviz)\b)|limit|risk|\b(cek|senet)\b/,
  ],
  ['bakiye', /^(?!.*alacak).*\b((guncel|son|net|toplam|kalan) bakiye|kalan borc)/, money],
  ['bakiye', /^(?!.*(alacak|\ba$)).*(bakiye|balance)|\bkalani?( (tutar|odeme|ucret|para|tl)\w*)*$/, money],
  ['bakiye', /alacagim/, money],
  ['bakiye', /toplam borc/, money],
  ['bakiye', /borc(?!umuz)/, money],
  ['bakiye', /alacak|veresiye|acik hesap|odenmemis/, money],

  ['ad', new RegExp(`^(?!.*(${contact})).*(${who}|ticari) (adi?|isi?mi?|unvani?)\\b`), mostHaveOne],
  ['ad', /unvan/, allOf(mostlyDiffer, mostHaveOne)],
  // A firm and the person there, or a person and where he works: who stands first is the customer.
  ['ad', new RegExp(`^((${who} ?)+|${oneName})$|${wholeName}`), allOf(ownNames, mostHaveOne)],
  ['ad', new RegExp(`^(${who} ?)+(bilgi\\w*)?$`), allOf(names, mostHaveOne)],
  ['ad', new RegExp(`^(${oneName})$|unvan`)],
  ['ad', surname],
  ['not', /aciklama|notlar|bilgi|cihaz|model|\bnot(u|es)?\b/],
  ['ad', new RegExp(`^(?!.*(urun|grup|bolge|${contact})).*\\b(adi?|isi?mi?|name)\\b`), names],
  ['ad', new RegExp(`^(${who} ?)+$`), mostly(holdsLetter)],
  ['ad', /^/, ownNames],
  // The firm of a person, or the person at a firm.
  [
    'not',
    new RegExp(`${contact}|^(firma|sirket)( (adi?|isi?mi?|unvani?))?$|\\b(adi?|isi?mi?)\\b.*\\bsoy`),
    mostlyDiffer,
  ],
  ['adres', /(?<!\bv )\b(kapi|bina|blok|daire|apartman)(si)?( (no|numarasi|adi))?$/],
];

/** Whose numbers get messages. */
export const isMobileColumn = (name: string) =>
  /\bce[pb]|gsm|mobil|whats ?app/.test(normalizeColumnName(name));

/** "Ad" and "Soyad" are one name, but not where a name has its surname already. */
function isPartOfName(holder: ImportColumn, column: ImportColumn): boolean {
  if (!surname.test(column.name) && column.name !== 'middle name') return false;
  if (/soy/.test(holder.name) || ofFirm.test(holder.name)) return false;
  const filled = column.cells.flatMap((cell, row) => (cell ? [[cell, holder.cells[row]!] as const] : []));
  return filled.filter(([cell, name]) => name.endsWith(` ${cell}`)).length <= filled.length / 2;
}

/** Numbers of meters may look like phones: "Tesisat No" is one only where there is no other. */
const joinsPhones = (name: string) =>
  !/\bno\b/.test(name) || /tel|irtibat|iletisim/.test(name) || isMobileColumn(name);

export interface CustomerColumns {
  /** The index of the row that holds the column names; null when every row is a customer. */
  headerRow: number | null;
  /** One for each column; names, phones, addresses and notes may lie in several. */
  roles: CustomerColumn[];
}

export function detectCustomerColumns(table: ImportTable): CustomerColumns {
  const named = findNames(table);
  if (named === undefined) return { headerRow: null, roles: rolesByContent(table) };
  const columns = columnsBelow(table, named);
  const found = rolesOfColumns<CustomerColumn>(columns, rules, {
    joins(role, holder, column) {
      if (role === 'ad') return isPartOfName(holder, column);
      return role === 'tel' ? joinsPhones(column.name) : role !== 'bakiye';
    },
    asked: ['bakiye'],
  });
  const isLeft = (role: CustomerColumn) => role === 'not' || role === 'kullanma';
  const hasNames = found.map((role) => role === 'ad');
  const holdNames = columnsOfNames(columns, hasNames, table.slice(named + 1));
  const roles = found.map((role, at) => {
    if (isLeft(role) && holdNames[at]) return 'ad';
    // Behind the street it is the house.
    return columns[at]!.name === 'no' && found[at - 1] === 'adres' ? 'adres' : role;
  });
  return { headerRow: named, roles: withSideOfBalance(columns, withPayments(columns, roles)) };
}

/**
 * Where several may hold what somebody owes, or none surely does, the person has to say. Prices stand in every row, but
 * not everybody owes something.
 */
export function lacksBalance(table: ImportTable, { headerRow, roles }: CustomerColumns): boolean {
  if (roles.includes('bakiye')) return false;
  const columns = columnsBelow(table, headerRow ?? -1);
  const isDebt = ({ name }: ImportColumn, column: number) =>
    roles[column] === 'kullanma' && rules.some(([role, pattern]) => role === 'bakiye' && pattern.test(name));
  const owesNothing = (cell: string) => holdsNothing(cell) || parseWholeLira(cell) === 0;
  return (
    columns.some(isDebt) || unknownSums(columns, roles, rules).some(({ cells }) => cells.some(owesNothing))
  );
}

/** Words stand above the phones, or without any above the amounts: else it is a customer who has none. */
function findNames(table: ImportTable): number | undefined {
  const columns = columnsBelow(table, -1).map(filledOf);
  const thatHold = (fits: (cells: readonly string[]) => boolean) =>
    [...columns.keys()].filter((column) => columns[column]!.length > 0 && fits(columns[column]!));
  const phoneColumns = thatHold(phones);
  const [marked, fits] =
    phoneColumns.length > 0 ? [phoneColumns, isPhoneCell] : [thatHold(amounts), isNumberCell];
  const holdsValue = (row: TextRow) => marked.some((column) => fits(row[column] ?? ''));
  const isWord = (cell = '') => holdsLetter(cell) && !holdsNothing(cell);
  // One may stand above: the firm's own number in its letterhead.
  const isAboveThem = (index: number) => table.slice(0, index).filter(holdsValue).length <= 1;
  const found = findNamesRow(
    table,
    rules,
    (row, known, index) =>
      marked.length === 0 ||
      (marked.some((column) => isWord(row[column])) && holdsFew(row, known, fits) && isAboveThem(index)),
  );
  return found && (marked.length > 0 || columns.length <= 2 || found.known >= 2)
    ? found.headerRow
    : undefined;
}

/** Names of a column that says whose a balance is. "Sınıfı" and "Fiyat grubu" hold A and B as well. */
const sideNames = /^$|\b(b a|a b|ba)\b|borc.*alacak|alacak.*borc|bakiye/;

/** "B/A" beside the balance belongs to it. Where "Alacak" is taken off "Borç", the sum itself says whose the rest is. */
function withSideOfBalance(columns: readonly ImportColumn[], roles: CustomerColumn[]): CustomerColumn[] {
  if (!roles.includes('bakiye') || roles.includes('odenen')) return roles;
  const side = columns.findIndex((column) => {
    const cells = filledOf(column);
    const isWrittenOut = mostly((cell) => cell.length > 3)(cells);
    return (
      cells.length > 0 && mostly(isSideOfBalance)(cells) && (isWrittenOut || sideNames.test(column.name))
    );
  });
  return roles.map((role, column) => (column === side ? 'bakiye' : role));
}

/** "Toplam borç" has its other side in "Toplam alacak", and "Alacağımız" in "Borcumuz". */
const sides = { owed: /\b(borc\w*|verece\w*|b)\b/, paid: /\b(alaca\w*|a)\b/ };
function isOtherSide(name: string, other: string): boolean {
  const rest = (text: string, side: RegExp) => text.replace(side, '').replace('toplam', '').trim();
  const match = (owed: string, paid: string) =>
    sides.owed.test(owed) && sides.paid.test(paid) && rest(owed, sides.owed) === rest(paid, sides.paid);
  return match(name, other) || match(other, name);
}
/** No "Son ödenen", "Bu ay ödenen" or "Ödenen taksit": nothing but what was paid in all. */
const payments =
  /^((toplam|yapilan|alinan) )?(oden(en|di)|oded\w+|tahsil(at\w*| edilen)|alinan|odeme(ler|si)?)( (toplam|borc|tutar|miktar|para|tl)\w*)*$/;

/** Who has paid still has all that he ever bought under "Borç": what he paid is taken off. */
function withPayments(columns: readonly ImportColumn[], roles: CustomerColumn[]): CustomerColumn[] {
  const holdsAmounts = (column: ImportColumn) => filledOf(column).length > 0 && amounts(filledOf(column));
  const at = roles.indexOf('bakiye');
  if (at < 0) return roles;
  const owed = columns[at]!.name;
  const isGross = !/kalan|bakiye|balance|odenmemis|guncel|\b(son|net)\b/.test(owed);
  const found = columns.findIndex((column, index) => {
    if (index === at || !holdsAmounts(column)) return false;
    return isOtherSide(owed, column.name) || (isGross && index > at && payments.test(column.name));
  });
  // "Alacak; Borç" is how an owner writes what he gets, and an accountant the other way round: the page asks.
  if (isGross && /borc/.test(owed) && found >= 0 && found < at) return roles.with(at, 'kullanma');
  return roles.map((role, column) => (column === found ? 'odenen' : role));
}

/** A list without column names: the numbers and the names show themselves. */
function rolesByContent(table: ImportTable): CustomerColumn[] {
  const columns = columnsBelow(table, -1);
  const tel = columns.findIndex((column) => filledOf(column).length > 0 && phones(filledOf(column)));
  const ad = columns.findIndex(({ cells }, column) => column !== tel && mostly(holdsLetter)(cells));
  return columns.map((_, column) => {
    if (column === tel) return 'tel';
    return column === ad ? 'ad' : 'kullanma';
  });
}
