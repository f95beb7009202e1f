import { sumOf } from '#/kit/text/numbers';
import { cellStyles, dateCell, dateCellText, numberCell, textCell } from '#/kit/xlsx/cells';
import { columnLetters } from '#/kit/xlsx/columnLetters';
import type { PackedPart } from '#/kit/xlsx/packedPart';
import { sheetNames } from '#/kit/xlsx/sheetNames';
import { packedSheet, zipWorkbook } from '#/kit/xlsx/workbookPackage';

export type CellValue = string | number | Date | null;
/** The first row is the heading. */
export type SheetRows = readonly (readonly CellValue[])[];

/** An .xlsx file of named sheets. Texts stay texts, leading zeros too; numbers can be summed, dates sorted. */
export const buildXlsxWorkbook = (sheets: ReadonlyMap<string, SheetRows>) =>
  workbookOfPacked(new Map([...sheets].map(([name, rows]) => [name, packedRows(rows)])));

/** An .xlsx file of sheets that were packed one by one, since their rows together are too many for a small phone. */
export function workbookOfPacked(sheets: ReadonlyMap<string, PackedPart>): Uint8Array<ArrayBuffer> {
  const names = sheetNames(sheets.keys());
  return zipWorkbook(
    [...sheets.values()].map((part, index) => ({ name: names[index]!, part })),
    { withNumbers: true },
  );
}

export const packedRows = (rows: SheetRows): PackedPart => packedSheet(sheetContent(rows));

const rowsAtOnce = 500;
/** As columns count it. Beyond, letters on upright paper would be too small to read. */
const uprightWidth = 110;

function* sheetContent(rows: SheetRows): Generator<string> {
  const widths = columnWidths(rows);
  const letters = widths.map((_, index) => columnLetters(index + 1));
  if (widths.length > 0) {
    // Printed, each row is whole, on as many pages as it takes.
    yield '<sheetPr><pageSetUpPr fitToPage="1"/></sheetPr>';
    const columns = widths.map(
      (width, index) => `<col min="${index + 1}" max="${index + 1}" width="${width}" customWidth="1"/>`,
    );
    yield `<cols>${columns.join('')}</cols>`;
  }
  yield '<sheetData>';
  // One growing text: sheets of ten thousand rows are written while somebody waits.
  let xml = '';
  for (const [index, row] of rows.entries()) {
    const number = index + 1;
    xml += `<row r="${number}">`;
    row.forEach((value, column) => {
      xml += cell(letters[column]! + number, value, index === 0);
    });
    xml += '</row>';
    if (number % rowsAtOnce === 0) {
      yield xml;
      xml = '';
    }
  }
  yield `${xml}</sheetData>`;
  if (widths.length > 0) {
    const orientation = sumOf(widths, (width) => width) > uprightWidth ? 'landscape' : 'portrait';
    yield `<pageSetup paperSize="9" fitToHeight="0" orientation="${orientation}"/>`;
  }
}

function cell(place: string, value: CellValue, inHeading: boolean): string {
  if (inHeading) return textCell(place, textOf(value), cellStyles.bold);
  if (typeof value === 'number' && Number.isFinite(value)) return numberCell(place, value);
  return (
    (value instanceof Date && dateCell(place, value)) || textCell(place, textOf(value), cellStyles.plain)
  );
}

const textOf = (value: CellValue) => (value instanceof Date ? dateCellText(value) : String(value ?? ''));

/** Wide enough for the longest text, within reason. */
function columnWidths(rows: SheetRows): number[] {
  const longest: number[] = [];
  for (const row of rows) {
    row.forEach((value, column) => {
      longest[column] = Math.max(longest[column] ?? 8, textOf(value).length);
    });
  }
  return longest.map((length) => Math.min(length + 2, 48));
}
