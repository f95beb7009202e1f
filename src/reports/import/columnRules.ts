import type { TextRow } from '#/kit/xlsx/readXlsxRows';
import { normalizeColumnName } from '#/reports/import/columnName';
import { holdsNothing, isBlankRow, parseWholeLira } from '#/reports/import/importCells';
import type { ImportTable } from '#/reports/import/readImportTable';

/** The filled ones of a column's first hundred. */
type Cells = readonly string[];

/**
 * What a column holds, by its name as `normalizeColumnName` gives it. Where the name alone may mislead, the cells below
 * it have a say; without any the name has to do. The surest rules stand first.
 */
export type ColumnRules<Role> = readonly (readonly [
  role: Role | 'kullanma',
  name: RegExp,
  fits?: (cells: Cells, rows: number) => boolean,
])[];

/** A rule that fits a column without a name goes by the cells alone. */
const needsCells = (name: RegExp) => name.test('');

/** Half of them is enough: every list has a few odd cells. */
export const mostly = (fits: (cell: string) => boolean) => (cells: Cells) =>
  cells.filter(fits).length >= cells.length / 2;

export const allOf =
  (...tests: ((cells: Cells, rows: number) => boolean)[]) =>
  (cells: Cells, rows: number) =>
    tests.every((fits) => fits(cells, rows));

/** Names and codes do; groups, places and units come again and again. */
export const mostlyDiffer = (cells: Cells) =>
  mostly((cell) => cells.indexOf(cell) === cells.lastIndexOf(cell))(cells);

export const isDayCell = (cell: string) => /^\d{1,4}[./-]\d{1,2}[./-]\d{1,4}/.test(cell);

/** "12", "₺ 45,00", "3 adet"; no day. */
export const isAmountCell = (cell: string) => /^(tl|[^\p{L}\d])*\d/iu.test(cell) && !isDayCell(cell);

/** "Vana", "Te", "Ece Öz", "R32 gazı"; no code and no address of the web. */
export const isNameCell = (cell: string) =>
  !cell.includes('@') && (/\p{L}{4}/u.test(cell) || /^\D*\p{L}\D*$/u.test(cell));

export interface ImportColumn {
  name: string;
  /** Of the first hundred rows, empty ones included. */
  cells: Cells;
}

export const filledOf = ({ cells }: ImportColumn) => cells.filter((cell) => !holdsNothing(cell));

const sampleSize = 100;

/** Below -1 stands the whole table. */
export function columnsBelow(table: ImportTable, headerRow: number): ImportColumn[] {
  const rows = table.slice(headerRow + 1, headerRow + 1 + 3 * sampleSize).filter((row) => !isBlankRow(row));
  const sample = rows.slice(0, sampleSize);
  return (table[headerRow] ?? table[0] ?? []).map((name, column) => ({
    name: headerRow < 0 ? '' : normalizeColumnName(name),
    cells: sample.map((row) => row[column] ?? ''),
  }));
}

interface SeveralColumns<Role> {
  /** Whether a column takes the role of another that has it already. */
  joins: (role: Role, holder: ImportColumn, column: ImportColumn) => boolean;
  /** Of two that may have it by the same rule none gets it: the person has to say which. */
  asked: readonly Role[];
}

/** "Satış fiyatı" stands for the price before "Montajlı satış fiyatı", and "Son satış fiyatı (TL)" says no more. */
const countWords = ({ name }: ImportColumn) =>
  name.replace(/\b(son|adet|birimi?|1|tl|kdv (dahil|haric))\b/g, '').match(/\w+/g)?.length ?? 0;

export function rolesOfColumns<Role extends string>(
  columns: readonly ImportColumn[],
  rules: ColumnRules<Role>,
  { joins, asked }: SeveralColumns<Role>,
): (Role | 'kullanma')[] {
  const roles = new Map<ImportColumn, Role | 'kullanma'>();
  const holders = new Map<Role, ImportColumn>();
  const unsure = new Set<Role>();
  const filledCells = new Map(columns.map((column) => [column, filledOf(column)]));
  const isFilled = (column: ImportColumn) => filledCells.get(column)!.length > 0;

  function apply([role, name, fits]: ColumnRules<Role>[number], among: readonly ImportColumn[]) {
    const fitting = among.filter((column) => {
      if (roles.has(column) || !name.test(column.name)) return false;
      return isFilled(column)
        ? !fits || fits(filledCells.get(column)!, column.cells.length)
        : !needsCells(name);
    });
    if (role === 'kullanma') {
      for (const column of fitting) roles.set(column, role);
      return;
    }
    if (unsure.has(role)) return;
    // Of names the first counts: who stands in front is the customer.
    if (role !== 'ad') fitting.sort((a, b) => countWords(a) - countWords(b));
    const [first] = fitting;
    const isUnsure = asked.includes(role) && !holders.has(role) && fitting.some((one) => differ(one, first!));
    if (isUnsure) unsure.add(role);
    for (const column of fitting) {
      const holder = holders.get(role);
      if (isUnsure) roles.set(column, 'kullanma');
      else if (!holder || joins(role, holder, column)) {
        roles.set(column, role);
        if (!holder) holders.set(role, column);
      }
    }
  }
  // What is empty takes nothing from a column that isn't.
  for (const among of [columns.filter(isFilled), columns.filter((column) => !isFilled(column))])
    for (const rule of rules) apply(rule, among);
  return columns.map((column) => roles.get(column) ?? 'kullanma');
}

/** By its name alone: where no rule knows it, the index is -1. */
const ruleNamed = <Role>(rules: ColumnRules<Role>, name: string) =>
  rules.findIndex(([, pattern]) => !needsCells(pattern) && pattern.test(name));

/** Phone and tax numbers are larger. */
const isSum = (cell: string) => {
  const lira = parseWholeLira(cell);
  return lira !== null && lira >= 100 && lira <= 1_000_000;
};

/** The columns of sums whose names no rule knows: they may be prices, or what somebody owes. */
export const unknownSums = <Role>(
  columns: readonly ImportColumn[],
  roles: readonly (Role | 'kullanma')[],
  rules: ColumnRules<Role>,
): ImportColumn[] =>
  columns.filter((column, index) => {
    if (roles[index] !== 'kullanma' || ruleNamed(rules, column.name) >= 0) return false;
    const cells = filledOf(column).filter((cell) => parseWholeLira(cell) !== 0);
    return cells.length > 0 && mostly(isSum)(cells);
  });

const differ = (a: ImportColumn, b: ImportColumn) => a.cells.some((cell, row) => cell !== b.cells[row]);

interface NamesRow {
  headerRow: number;
  /** How many of its names a rule knows. */
  known: number;
}

/**
 * The names may stand below a title: of the first ten rows, the one that says most. Undefined where none says anything.
 * `mayHoldNames` hears how many cells of a row some rule knows.
 */
export function findNamesRow<Role>(
  table: ImportTable,
  rules: ColumnRules<Role>,
  mayHoldNames: (row: TextRow, known: number, index: number) => boolean,
): NamesRow | undefined {
  const read = table.slice(0, 10).flatMap((row, headerRow) => {
    const places = row.map((name) => ruleNamed(rules, normalizeColumnName(name)));
    const known = places.filter((place) => place >= 0).length;
    const used = places.filter((place) => place >= 0 && rules[place]![0] !== 'kullanma').length;
    return known > 0 && mayHoldNames(row, known, headerRow) ? [{ headerRow, known, used }] : [];
  });
  // Of rows that say as much the first, for products and customers stand below; but a title has a single known name.
  return read.sort((a, b) => b.used - a.used || Number(b.known > 1) - Number(a.known > 1))[0];
}

/** A row with numbers is no row of names; but beside those the sum of the list may stand. */
export const holdsFew = (row: TextRow, known: number, isNumber: (cell: string) => boolean) =>
  3 * row.filter(isNumber).length <= known;
