import { formatLira } from '#/kit/text/money';
import { groupedBy } from '#/kit/text/order';
import { customerPhoneKey, formatPhoneTr } from '#/kit/text/phones';
import type { TextRow } from '#/kit/xlsx/readXlsxRows';
import { type CustomerRecord, otherPhonesInNote } from '#/model/customer';
import { foreignCurrencyOf } from '#/reports/import/columnName';
import {
  type CustomerColumn,
  type CustomerColumns,
  isMobileColumn,
} from '#/reports/import/customers/customerColumns';
import { nameColumns } from '#/reports/import/customers/customerNames';
import { isSideOfBalance, parseImportedBalance } from '#/reports/import/customers/importedBalance';
import {
  normalizeImportedPhone,
  type Phones,
  splitImportedPhones,
} from '#/reports/import/customers/importedPhones';
import { isImportedCompany, isTaxColumn } from '#/reports/import/customers/isImportedCompany';
import { type KnownCustomer, knownCustomers } from '#/reports/import/customers/knownCustomers';
import { holdsNothing, isBlankRow, isTotalName, parseWholeLira } from '#/reports/import/importCells';
import type { ImportTable } from '#/reports/import/readImportTable';

export type CustomerRowState = 'yeni' | 'dosyadaTekrar' | 'kayitli' | 'baskaAdla' | 'bos' | 'bakiyeHatali';

interface ReadCustomer {
  ad: string;
  tel: string;
  adres: string;
  not: string;
  isletme: boolean;
  /** Whole lira that he owes, below 0 what he has to get; 0 without any. */
  balance: number;
  isBalanceUnreadable: boolean;
}
export interface CustomerImportRow extends ReadCustomer {
  /** Its number in the sheet. */
  row: number;
  state: CustomerRowState;
  /** What the card of a known customer gets from his row. */
  missing?: KnownCustomer['missing'];
}

interface CustomerImport extends CustomerColumns {
  table: ImportTable;
  existing: readonly CustomerRecord[];
}

export function buildCustomerImportRows({
  table,
  headerRow,
  roles,
  existing,
}: CustomerImport): CustomerImportRow[] {
  const names = table[headerRow ?? -1] ?? [];
  const columns = readColumns(roles, names);
  const read = table.flatMap((cells, index) => {
    if (index <= (headerRow ?? -1) || isBlankRow(cells)) return [];
    const currency = foreignCurrencyOf(cells, names, roles);
    return { row: index + 1, ...readCustomer(cells, columns, currency) };
  });
  const known = knownCustomers(
    read.filter((one) => !isNobody(one)),
    existing,
  );
  return read.map((one) => {
    const { phone, ...row } = one;
    const found = known.get(one);
    if (found) return { ...row, ...found };
    if (isNobody(one)) return { ...row, state: 'bos' };
    return { ...row, state: one.isBalanceUnreadable ? 'bakiyeHatali' : 'yeni' };
  });
}

const isNobody = ({ ad, tel, adres }: ReadCustomer) =>
  (ad === '' || (adres === '' && isTotalName(ad))) && !customerPhoneKey(tel);

function readColumns(roles: readonly CustomerColumn[], names: TextRow) {
  const nameOf = (column: number) => names[column] ?? '';
  const ofNames = [...roles.keys()].filter((column) => roles[column] === 'ad');
  const naming = new Map(nameColumns(ofNames.map(nameOf)).map((one, at) => [ofNames[at], one]));
  return roles.map((role, column) => ({
    role,
    name: nameOf(column),
    naming: naming.get(column),
    isMobile: isMobileColumn(nameOf(column)),
    isTax: isTaxColumn(nameOf(column)),
  }));
}
type ReadColumn = ReturnType<typeof readColumns>[number];

interface FilledCell {
  column: ReadColumn;
  text: string;
}

const oneLine = (text: string) => text.replace(/\s+/g, ' ');

/** Firm and person as they stand in the row, and last whom to ask for: he is the customer only where he is alone. */
const namesIn = (cells: readonly FilledCell[]) =>
  [...groupedBy(cells, ({ column }) => column.naming!.place).values()]
    .sort(([a], [b]) => Number(a!.column.naming!.isContact) - Number(b!.column.naming!.isContact))
    // Some lists begin with the surname.
    .map((one) => one.sort((a, b) => Number(a.column.naming!.isSurname) - Number(b.column.naming!.isSurname)))
    .map((one) => one.map(({ text }) => oneLine(text)).join(' '));

const splitPhones = (cells: readonly FilledCell[]) =>
  splitImportedPhones(cells.map(({ text }) => text).join(' / '));

/** "512 44 55" is a landline without its code. */
const isMobile = ({ main }: Phones) => /^5\d{9}$/.test(customerPhoneKey(main));

/** No message reaches a landline: a mobile from a column of its own comes before it. `listed`: as they stand there. */
function mobileFirst(cells: readonly FilledCell[], listed: Phones): Phones {
  const mobile = isMobile(listed)
    ? undefined
    : cells.find((cell) => cell.column.isMobile && isMobile(splitPhones([cell])));
  return mobile ? splitPhones([mobile, ...cells.filter((cell) => cell !== mobile)]) : listed;
}

/** A flat alone would read as the house: "Daire 5". */
const addressPart = ({ column, text }: FilledCell) =>
  oneLine(/\p{L}{2}/u.test(text) ? text : `${column.name} ${text}`.trim());

/** `phone`: the first number of the row, whichever is his main one. */
function readCustomer(
  cells: TextRow,
  columns: readonly ReadColumn[],
  currency: string,
): ReadCustomer & { phone: string } {
  const filled = columns.flatMap((column, at) =>
    holdsNothing(cells[at]!) ? [] : { column, text: cells[at]! },
  );
  const partsOf = (wanted: CustomerColumn) => filled.filter(({ column }) => column.role === wanted);
  const textsOf = (wanted: CustomerColumn) => partsOf(wanted).map(({ text }) => oneLine(text));

  const [ad = '', ...others] = namesIn(partsOf('ad'));
  const listedPhones = splitPhones(partsOf('tel'));
  const phones = mobileFirst(partsOf('tel'), listedPhones);
  const notes = [...others, ...textsOf('not')];
  if (phones.others) notes.push(otherPhonesInNote + phones.others);
  const balance = readBalance(textsOf('bakiye'), textsOf('odenen'), columns);
  const isUnreadable = balance === null || (balance !== 0 && currency !== '');
  const taxNumbers = filled.filter(({ column }) => column.isTax).map(({ text }) => text);
  return {
    ad,
    tel: normalizeImportedPhone(phones.main),
    adres: partsOf('adres').map(addressPart).join(', '),
    not: notes.join(', '),
    isletme: isImportedCompany(ad, taxNumbers),
    balance: isUnreadable ? 0 : balance,
    isBalanceUnreadable: isUnreadable,
    phone: listedPhones.main,
  };
}

/** What he owes, less what he has paid if that has a column of its own. */
function readBalance(owed: TextRow, paid: TextRow, columns: readonly ReadColumn[]): number | null {
  const columnCount = columns.filter(({ role }) => role === 'bakiye').length;
  if (columnCount === 0) return 0;
  // Whose a balance is may stand in front of it.
  const text = owed.toSorted((a, b) => Number(/\d/.test(b)) - Number(/\d/.test(a))).join(' / ');
  // In a column of its own, "B" may stand beside an empty amount, too.
  const owesNothing = text === '' || (columnCount > 1 && isSideOfBalance(text));
  const debt = owesNothing ? 0 : parseImportedBalance(text);
  const payment = paid.length === 0 ? 0 : parseWholeLira(paid.join(' / '));
  return debt === null || payment === null ? null : debt - payment;
}

/** They may be somebody else: only the person knows. */
export const isDoubtful = ({ state }: CustomerImportRow) =>
  state === 'dosyadaTekrar' || state === 'baskaAdla';

const isWanted = (row: CustomerImportRow, withDoubtful: boolean) =>
  row.state === 'yeni' || row.state === 'bakiyeHatali' || (withDoubtful && isDoubtful(row));

export const rowsToImport = (rows: readonly CustomerImportRow[], withDoubtful: boolean) =>
  rows.filter((row) => row.missing || (isWanted(row, withDoubtful) && !row.isBalanceUnreadable));

/** Who isn't imported only because nobody can tell what he owes. */
export const rowsWithoutBalance = (rows: readonly CustomerImportRow[], withDoubtful: boolean) =>
  rows.filter((row) => isWanted(row, withDoubtful) && row.isBalanceUnreadable);

/** What they owe is in the file alone: of who is there already nothing is taken. */
export const rowsWithUnwrittenDebt = (rows: readonly CustomerImportRow[], withDoubtful: boolean) =>
  rows.filter(
    (row) =>
      row.state !== 'bos' && (row.balance >= 1 || row.isBalanceUnreadable) && !isWanted(row, withDoubtful),
  );

/** For afterwards, when the file is closed: who, or whose debt, has to be entered by hand. */
export function leftOutTexts(
  withoutBalance: readonly CustomerImportRow[],
  withUnwrittenDebt: readonly CustomerImportRow[],
): string[] {
  const texts: string[] = [];
  if (withoutBalance.length > 0) {
    const names = namesOf(withoutBalance, ({ ad, tel }) => ad || formatPhoneTr(tel));
    texts.push(`${withoutBalance.length} müşteri aktarılmadı, bakiyesi okunamadı: ${names}`);
  }
  if (withUnwrittenDebt.length > 0) {
    const debts = namesOf(
      withUnwrittenDebt,
      ({ ad, tel, balance, isBalanceUnreadable }) =>
        `${ad || formatPhoneTr(tel)} ${isBalanceUnreadable ? '(okunamadı)' : formatLira(balance)}`,
    );
    texts.push(
      `Kayıtlı ya da dosyada tekrar edenlerin bakiyesi yazılmadı: ${debts}. Kartında yoksa "Borç yaz"la ekle.`,
    );
  }
  return texts;
}

function namesOf(rows: readonly CustomerImportRow[], nameOf: (row: CustomerImportRow) => string): string {
  const more = rows.length > 10 ? ` ve ${rows.length - 10} müşteri daha` : '';
  return `${rows.slice(0, 10).map(nameOf).join(', ')}${more}`;
}
