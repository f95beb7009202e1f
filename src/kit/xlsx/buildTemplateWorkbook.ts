import { cellStyles, textCell } from '#/kit/xlsx/cells';
import { columnLetters } from '#/kit/xlsx/columnLetters';
import { sheetNames } from '#/kit/xlsx/sheetNames';
import { packedSheet, zipWorkbook } from '#/kit/xlsx/workbookPackage';

interface Template {
  sheetName: string;
  rows: readonly (readonly string[])[];
  /** From the first column on; 14 where none is given. */
  widths: readonly number[];
  /** Counted from 0. What is typed there later stays as typed, such as phone numbers and codes. */
  textColumns: ReadonlySet<number>;
}

/** An .xlsx file that people fill in and bring back. */
export function buildTemplateWorkbook(template: Template): Uint8Array<ArrayBuffer> {
  const { sheetName, rows, textColumns } = template;
  const styleOf = (row: number, column: number) => {
    if (row === 0) return cellStyles.bold;
    return textColumns.has(column) ? cellStyles.text : cellStyles.plain;
  };
  const sheetData = rows.map((row, index) => {
    const number = index + 1;
    const cells = row.map((text, column) =>
      textCell(columnLetters(column + 1) + number, text, styleOf(index, column)),
    );
    return `<row r="${number}">${cells.join('')}</row>`;
  });
  const part = packedSheet([columnsXml(template), '<sheetData>', ...sheetData, '</sheetData>']);
  return zipWorkbook([{ name: sheetNames([sheetName])[0]!, part }], { withNumbers: false });
}

function columnsXml({ widths, textColumns }: Template): string {
  const count = Math.max(widths.length, ...[...textColumns].map((column) => column + 1));
  if (count === 0) return '';
  const columns = Array.from({ length: count }, (_, column) => {
    const width = widths[column] ?? 14;
    const style = textColumns.has(column) ? ` style="${cellStyles.text}"` : '';
    const place = `min="${column + 1}" max="${column + 1}"`;
    return `<col ${place} width="${Number.isInteger(width) ? width.toFixed(1) : width}"${style} customWidth="1"/>`;
  });
  return `<cols>${columns.join('')}</cols>`;
}
