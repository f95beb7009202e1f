import { ImportFileError } from '#/kit/xlsx/ImportFileError';
import { readXlsxRows, type TextRow } from '#/kit/xlsx/readXlsxRows';
import { decodeCsvBytes, detectCsvDelimiter, parseCsv } from '#/reports/import/csv';
import { isBlankRow } from '#/reports/import/importCells';

/** Trimmed cells; every row has the same number. */
export type ImportTable = readonly TextRow[];

interface RowLimit {
  /** Without the row of the column names. */
  rows: number;
  message: string;
}

/** Each column can be given a meaning, so each is a line on the screen. */
const mostColumns = 200;

const startsWith = (bytes: Uint8Array, ...first: number[]) =>
  first.every((byte, index) => bytes[index] === byte);

export const isWorkbook = (bytes: Uint8Array) => startsWith(bytes, 0x50, 0x4b);

export function readImportTable(bytes: Uint8Array, most: RowLimit): ImportTable {
  const all = readRows(bytes);
  // Empty rows in between keep the others' numbers.
  const count = all.findLastIndex((row) => !isBlankRow(row)) + 1;
  if (count === 0) throw new ImportFileError('Dosyada satır yok.');
  if (count > most.rows + 1) throw new ImportFileError(most.message);
  const rows = all.slice(0, count).map(trimmedCells);
  const width = Math.max(...rows.map((row) => row.length));
  if (width > mostColumns) {
    throw new ImportFileError(
      `Dosyada ${mostColumns} sütundan fazlası dolu; gerekmeyenleri silip yeniden seç.`,
    );
  }
  return rows.map((row) => [...row, ...Array<string>(width - row.length).fill('')]);
}

const oldFormat =
  'Bu eski Excel biçimi (.xls). Excel\'de "Farklı Kaydet" ile .xlsx ya da CSV olarak kaydedip onu seç.';

function readRows(bytes: Uint8Array): readonly TextRow[] {
  if (startsWith(bytes, 0xd0, 0xcf, 0x11, 0xe0)) throw new ImportFileError(oldFormat);
  if (isWorkbook(bytes)) return readXlsxRows(bytes);
  const text = decodeCsvBytes(bytes);
  const beginning = text.slice(0, 1000).trimStart();
  // Programs on the web call a page with a table ".xls", and Excel opens it.
  if (beginning.startsWith('<')) throw new ImportFileError(oldFormat);
  if (/^(%PDF|BEGIN:VCARD)/i.test(beginning) || text.includes('\0')) {
    throw new ImportFileError('Dosya okunamadı. Excel (.xlsx) ya da CSV dosyası seç.');
  }
  return parseCsv(text, detectCsvDelimiter(text));
}

function trimmedCells(row: TextRow): string[] {
  const cells = row.map((cell) => cell.trim());
  return cells.slice(0, cells.findLastIndex((cell) => cell !== '') + 1);
}
