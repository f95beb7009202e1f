import type { Content } from 'pdfmake/interfaces';

/** A line across all the room there is. */
export const pdfRule = (thickness: number, color: string): Content => ({
  table: { widths: ['*'], body: [[{ stack: [] }]] },
  layout: {
    hLineWidth: (line) => (line === 1 ? thickness : 0),
    vLineWidth: () => 0,
    hLineColor: color,
    paddingTop: () => 0,
    paddingBottom: () => 0,
  },
});
