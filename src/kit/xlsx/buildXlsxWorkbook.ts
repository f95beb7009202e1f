import { cellStyles, numberCell, textCell } from '#/kit/xlsx/cells';
import { columnLetters } from '#/kit/xlsx/columnLetters';
import { sheetNames } from '#/kit/xlsx/sheetNames';
import { zipWorkbook } from '#/kit/xlsx/workbookPackage';

export type CellValue = string | number | null;
/** The first row is the heading. */
export type SheetRows = readonly (readonly CellValue[])[];

/** An .xlsx file of named sheets. Texts stay texts, leading zeros too; numbers can be summed. */
export function buildXlsxWorkbook(sheets: ReadonlyMap<string, SheetRows>): Uint8Array<ArrayBuffer> {
  const names = sheetNames(sheets.keys());
  return zipWorkbook(
    [...sheets.values()].map((rows, index) => ({ name: names[index]!, content: sheetContent(rows) })),
    { withNumbers: true },
  );
}

function sheetContent(rows: SheetRows): string {
  const widths = columnWidths(rows);
  const letters = widths.map((_, index) => columnLetters(index + 1));
  // One growing text: sheets of ten thousand rows are written while somebody waits.
  let xml = '';
  if (widths.length > 0) {
    xml += '<cols>';
    widths.forEach((width, index) => {
      xml += `<col min="${index + 1}" max="${index + 1}" width="${width}" customWidth="1"/>`;
    });
    xml += '</cols>';
  }
  xml += '<sheetData>';
  rows.forEach((row, index) => {
    const number = index + 1;
    xml += `<row r="${number}">`;
    row.forEach((value, column) => {
      xml += cell(letters[column]! + number, value, index === 0);
    });
    xml += '</row>';
  });
  return `${xml}</sheetData>`;
}

function cell(place: string, value: CellValue, inHeading: boolean): string {
  if (typeof value === 'number' && Number.isFinite(value) && !inHeading) return numberCell(place, value);
  return textCell(place, String(value ?? ''), inHeading ? cellStyles.bold : cellStyles.plain);
}

/** Wide enough for the longest text, within reason. */
function columnWidths(rows: SheetRows): number[] {
  const longest: number[] = [];
  for (const row of rows) {
    row.forEach((value, column) => {
      longest[column] = Math.max(longest[column] ?? 8, String(value ?? '').length);
    });
  }
  return longest.map((length) => Math.min(length + 2, 48));
}
