import type { Content, Size, TableCell } from 'pdfmake/interfaces';
import { pdfColors } from '#/kit/pdf/pdfColors';
import { tieToLastRow } from '#/kit/pdf/tieToLastRow';

export interface PdfColumn {
  title: string;
  /** Amounts and quantities. */
  alignRight?: boolean;
  /**
   * Its part of the width, in proportion to the others. Beside columns without a share, which are as wide as
   * their texts, it takes what they leave.
   */
  share?: number;
}

interface PdfTable {
  columns: PdfColumn[];
  /** A text becomes a cell that stands as its column does; for another look take `pdfTableCell`. */
  rows: (string | Content)[][];
  /** What follows from the rows, such as their total: on paper the last row never parts from it. */
  closing?: Content;
}

interface CellOptions {
  bold?: boolean;
  alignRight?: boolean;
  color?: string;
}

export const pdfTableCell = (text: string, { alignRight, ...look }: CellOptions = {}): Content => ({
  text,
  margin: 5,
  alignment: alignRight ? 'right' : 'left',
  ...look,
});

/** Lines between the rows only; the shaded head comes again on every page, and no row is torn apart. */
export function buildPdfTable({ columns, rows, closing }: PdfTable): Content {
  const body = [
    columns.map(headCell),
    ...rows.map((row) => row.map((cell, at) => bodyCell(cell, columns[at]))),
  ];
  const widths = widthsOf(columns);
  const lastLine = body.length;
  if (closing) tieToLastRow(closing, body, widths);

  return {
    table: { headerRows: 1, keepWithHeaderRows: 1, dontBreakRows: true, widths, body },
    layout: {
      hLineWidth: (line) => (line > 0 && line <= lastLine ? 0.6 : 0),
      hLineColor: pdfColors.rule,
      // The head is shaded cell by cell: without these lines, the paper shines through between them.
      vLineWidth: (line) => (line > 0 && line < columns.length ? 0.5 : 0),
      vLineColor: pdfColors.tableHeader,
      paddingLeft: () => 0,
      paddingRight: () => 0,
      paddingTop: () => 0,
      paddingBottom: () => 0,
    },
  };
}

const headCell = ({ title, alignRight }: PdfColumn): TableCell => ({
  text: title,
  margin: 5,
  bold: true,
  fontSize: 8.5,
  color: pdfColors.grey,
  alignment: alignRight ? 'right' : 'left',
  fillColor: pdfColors.tableHeader,
});

function bodyCell(content: string | Content, column?: PdfColumn): TableCell {
  const cell =
    typeof content === 'string' ? pdfTableCell(content, { alignRight: column?.alignRight }) : content;
  return { stack: [cell], border: [false, true, false, true] };
}

function widthsOf(columns: readonly PdfColumn[]): Size[] {
  const shares = columns.map((column) => column.share ?? 0);
  const whole = shares.reduce((sum, share) => sum + share, 0);
  if (shares.includes(0)) return shares.map((share) => (share ? '*' : 'auto'));
  return shares.map((share) => `${(100 * share) / whole}%`);
}
