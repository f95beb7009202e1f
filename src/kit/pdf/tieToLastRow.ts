import type { Content, Size, TableCell } from 'pdfmake/interfaces';

/**
 * Adds what closes a table, such as its total, so that it never stands alone on the next page. Rows that share a
 * cell stay together in a table with `dontBreakRows`: a column without width holds the last row and the closing.
 */
export function tieToLastRow(closing: Content, body: TableCell[][], widths: Size[]) {
  const lastRow = body.length - 1;
  body.push([{ stack: [closing], colSpan: widths.length }, ...widths.slice(1).map(() => ({}))]);
  widths.push(0);
  body.forEach((row, index) => {
    row.push(index > lastRow ? {} : { stack: [], rowSpan: index === lastRow ? 2 : 1 });
  });
}
