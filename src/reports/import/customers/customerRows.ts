import { formatLira } from '#/kit/text/money';
import { customerPhoneKey, formatPhoneTr } from '#/kit/text/phones';
import type { TextRow } from '#/kit/xlsx/readXlsxRows';
import { type CustomerRecord, otherPhonesInNote, phonesOfCustomer } from '#/model/customer';
import {
  type CustomerColumn,
  type CustomerColumns,
  isSurnameColumn,
} from '#/reports/import/customers/customerColumns';
import { isSideOfBalance, parseImportedBalance } from '#/reports/import/customers/importedBalance';
import {
  importedPhones,
  normalizeImportedPhone,
  splitImportedPhones,
} from '#/reports/import/customers/importedPhones';
import { isImportedCompany, isTaxColumn } from '#/reports/import/customers/isImportedCompany';
import { holdsNothing, isBlankRow, isTotalName, parseWholeLira } from '#/reports/import/importCells';
import type { ImportTable } from '#/reports/import/readImportTable';

export type CustomerRowState = 'yeni' | 'dosyadaTekrar' | 'kayitli' | 'bos' | 'bakiyeHatali';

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
  const phonesInFile = new Set<string>();
  const known = new KnownCustomers(existing);

  function stateOf(one: ReadCustomer, unused: TextRow): CustomerRowState {
    const isNobody = one.ad === '' || (one.adres === '' && isTotalName(one.ad));
    if (isNobody && !customerPhoneKey(one.tel)) return 'bos';
    if (known.has(one, unused)) return 'kayitli';
    const key = customerPhoneKey(one.tel);
    if (key && phonesInFile.has(key)) return 'dosyadaTekrar';
    phonesInFile.add(key);
    return one.isBalanceUnreadable ? 'bakiyeHatali' : 'yeni';
  }
  const names = table[headerRow ?? -1] ?? [];
  const columns = { roles, holdTaxNumbers: names.map(isTaxColumn), areSurnames: names.map(isSurnameColumn) };
  return table.flatMap((cells, index) => {
    if (index <= (headerRow ?? -1) || isBlankRow(cells)) return [];
    const one = readCustomer(cells, columns);
    const unused = cells.filter((_, column) => roles[column] === 'kullanma');
    return { row: index + 1, ...one, state: stateOf(one, unused) };
  });
}

/**
 * A phone number tells who somebody is. Without one only all the rest together does, and each such customer answers
 * for one row: so an import that broke off can be repeated, and two of the same name still arrive as two.
 */
class KnownCustomers {
  private readonly phones: ReadonlySet<string>;
  private readonly withoutPhone = new Map<string, number>();

  constructor(existing: readonly CustomerRecord[]) {
    // Two numbers in one cell used to come in as one.
    const phones = existing.flatMap(phonesOfCustomer).flatMap(importedPhones);
    this.phones = new Set(phones.map(customerPhoneKey).filter(Boolean));
    for (const one of existing) {
      if (customerPhoneKey(one.tel)) continue;
      const all = allOf(one);
      this.withoutPhone.set(all, (this.withoutPhone.get(all) ?? 0) + 1);
    }
  }

  /** `unused`: what stands in columns that aren't taken. */
  has(one: ReadCustomer, unused: TextRow): boolean {
    const key = customerPhoneKey(one.tel);
    if (key) return this.phones.has(key);
    // Tax numbers used to come in as phones.
    if (unused.some((cell) => this.phones.has(customerPhoneKey(cell)))) return true;
    const all = allOf(one);
    const left = this.withoutPhone.get(all) ?? 0;
    if (left > 0) this.withoutPhone.set(all, left - 1);
    return left > 0;
  }
}
const allOf = ({ ad, tel, adres, not }: Pick<ReadCustomer, 'ad' | 'tel' | 'adres' | 'not'>) =>
  JSON.stringify([ad, tel, adres, not]);

interface ReadColumns extends Pick<CustomerColumns, 'roles'> {
  holdTaxNumbers: readonly boolean[];
  areSurnames: readonly boolean[];
}

function readCustomer(cells: TextRow, { roles, holdTaxNumbers, areSurnames }: ReadColumns): ReadCustomer {
  const partsOf = (wanted: CustomerColumn, isMeant = (_column: number) => true) =>
    cells.filter((cell, column) => roles[column] === wanted && isMeant(column) && !holdsNothing(cell));
  const textsOf = (...meant: Parameters<typeof partsOf>) =>
    partsOf(...meant).map((cell) => cell.replace(/\s+/g, ' '));

  const phones = splitImportedPhones(partsOf('tel').join(' / '));
  const notes = textsOf('not');
  if (phones.others) notes.push(otherPhonesInNote + phones.others);
  const balance = readBalance(textsOf('bakiye'), textsOf('odenen'), roles);
  // Some lists begin with the surname.
  const firstNames = textsOf('ad', (column) => !areSurnames[column]);
  const ad = [...firstNames, ...textsOf('ad', (column) => areSurnames[column] === true)].join(' ');
  const taxNumbers = cells.filter((_, column) => holdTaxNumbers[column]);
  return {
    ad,
    tel: normalizeImportedPhone(phones.main),
    adres: textsOf('adres').join(', '),
    not: notes.join(', '),
    isletme: isImportedCompany(ad, taxNumbers),
    balance: balance ?? 0,
    isBalanceUnreadable: balance === null,
  };
}

/** What he owes, less what he has paid if that has a column of its own. */
function readBalance(owed: TextRow, paid: TextRow, roles: CustomerColumns['roles']): number | null {
  if (!roles.includes('bakiye')) return 0;
  // Whose a balance is may stand in front of it.
  const text = owed.toSorted((a, b) => Number(/\d/.test(b)) - Number(/\d/.test(a))).join(' / ');
  // In a column of its own, "B" may stand beside an empty amount, too.
  const hasSideColumn = roles.indexOf('bakiye') < roles.lastIndexOf('bakiye');
  const owesNothing = text === '' || (hasSideColumn && isSideOfBalance(text));
  const debt = owesNothing ? 0 : parseImportedBalance(text);
  const payment = paid.length === 0 ? 0 : parseWholeLira(paid.join(' / '));
  return debt === null || payment === null ? null : debt - payment;
}

const isSamePhone = (state: CustomerRowState) => state === 'kayitli' || state === 'dosyadaTekrar';

/** `withSamePhone`: also those whose number is there already, in the list or in the file. */
const isWanted = ({ state }: CustomerImportRow, withSamePhone: boolean) =>
  state === 'yeni' || state === 'bakiyeHatali' || (withSamePhone && isSamePhone(state));

export const rowsToImport = (rows: readonly CustomerImportRow[], withSamePhone: boolean) =>
  rows.filter((row) => isWanted(row, withSamePhone) && !row.isBalanceUnreadable);

/** Who isn't imported only because nobody can tell what he owes. */
export const rowsWithoutBalance = (rows: readonly CustomerImportRow[], withSamePhone: boolean) =>
  rows.filter((row) => isWanted(row, withSamePhone) && row.isBalanceUnreadable);

/** What they owe is in the file alone: with their number there already, nothing of the row is taken. */
export const rowsWithUnwrittenDebt = (rows: readonly CustomerImportRow[], withSamePhone: boolean) =>
  rows.filter(({ state, balance }) => !withSamePhone && balance >= 1 && isSamePhone(state));

/** For afterwards, when the file is closed: who, or whose debt, has to be entered by hand. */
export function leftOutTexts(rows: readonly CustomerImportRow[]): string[] {
  const unreadable = rows.filter((row) => row.isBalanceUnreadable);
  const owing = rows.filter((row) => !row.isBalanceUnreadable);
  const texts: string[] = [];
  if (unreadable.length > 0) {
    const names = namesOf(unreadable, ({ ad, tel }) => ad || formatPhoneTr(tel));
    texts.push(`${unreadable.length} müşteri aktarılmadı, bakiyesi okunamadı: ${names}`);
  }
  if (owing.length > 0) {
    const debts = namesOf(
      owing,
      ({ ad, tel, balance }) => `${ad || formatPhoneTr(tel)} ${formatLira(balance)}`,
    );
    texts.push(
      `Telefonu zaten kayıtlı olanların bakiyesi yazılmadı: ${debts}. Kartında yoksa "Borç yaz"la ekle.`,
    );
  }
  return texts;
}

function namesOf(rows: readonly CustomerImportRow[], nameOf: (row: CustomerImportRow) => string): string {
  const more = rows.length > 10 ? ` ve ${rows.length - 10} müşteri daha` : '';
  return `${rows.slice(0, 10).map(nameOf).join(', ')}${more}`;
}
