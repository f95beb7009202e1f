import { columnLetters } from '#/kit/xlsx/columnLetters';
import type { TextRow } from '#/kit/xlsx/readXlsxRows';
import { normalizeImportText } from '#/reports/import/importCells';
import type { ImportTable } from '#/reports/import/readImportTable';

/** For a column without a name of its own: "C sütunu". */
export const unnamedColumn = (index: number) => `${columnLetters(index + 1)} sütunu`;

/** Where programs join words: "StokKodu", "TEL1". But "BiRiM" is one, typed without the Turkish "İ". */
const joinedWords = /(?:\p{Ll}\p{Ll}|[^i\P{Ll}])(?=\p{Lu}\p{Ll})|\p{L}(?=\d)/gu;

/** For finding words in column names: "StokKodu" is "stok kodu", and "Fiyat (€)" "fiyat eur". */
export const normalizeColumnName = (name: string) =>
  normalizeImportText(name.replace(joinedWords, '$& ').replaceAll('$', ' usd ').replaceAll('€', ' eur '));

/**
 * "USD" or "$" alone in a cell that isn't used: the amounts of its row are no lira. "" where they are, also since a
 * column beside them has the foreign ones.
 */
export function foreignCurrencyOf(cells: TextRow, names: TextRow, roles: readonly string[]): string {
  const isUnused = (column: number) => roles[column] === 'kullanma';
  const currency = cells.find(
    (cell, column) => isUnused(column) && /^(usd|eur|euro|dolar|\$|€)$/i.test(cell),
  );
  const saysLira = (cell: string, column: number) =>
    /\d/.test(cell) &&
    (isUnused(column) ? /\b(usd|eur|euro|dolar|doviz)\b(?!.*kur)/ : /\btl\b/).test(
      normalizeColumnName(names[column] ?? ''),
    );
  return currency && !cells.some(saysLira) ? currency : '';
}

/** Two values that show what stands in a column. */
export const columnSample = (table: ImportTable, headerRow: number | null, column: number) => {
  const first = (headerRow ?? -1) + 1;
  const cells = table.slice(first, first + 12).map((row) => row[column] ?? '');
  return cells.filter(Boolean).slice(0, 2).join(' · ');
};
