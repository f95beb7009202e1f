import type { Content, Size, TableCell } from 'pdfmake/interfaces';
import type { PdfPicture } from '#/reports/pdf/decodeStoredImage';
import { pdfColors } from '#/reports/pdf/pdfColors';
import { pdfRule } from '#/reports/pdf/pdfRule';
import { pdfCaption } from '#/reports/pdf/pdfTexts';

export interface SignatureBox {
  name: string;
  heading: string;
  signature?: PdfPicture | null;
  /** Under the line. */
  label?: string;
}

/** Boxes side by side are equally high and their lines stand level, however long the names are. */
export function pdfSignatureBoxes(...boxes: SignatureBox[]): Content {
  const rowOf = (cellsOf: (box: SignatureBox) => TableCell[]) =>
    boxes.flatMap((box, index) => (index === 0 ? cellsOf(box) : [{ stack: [] }, ...cellsOf(box)]));
  const widths: Size[] = boxes.flatMap((_, index) => [...(index ? [20] : []), radius, '*', radius]);
  const body = [
    rowOf(() => [corner('top', 'left'), edge('top'), corner('top', 'right')]),
    rowOf(({ heading, name }) =>
      between({ ...pdfCaption(heading), margin: [0, 7 - radius, 0, 0] }, nameOf(name)),
    ),
    rowOf(({ signature }) => between(signature ? { image: signature.image, fit: [200, 40] } : { stack: [] })),
    rowOf(({ label = 'İmza' }) => between(pdfRule(0.6, pdfColors.grey), labelOf(label))),
    rowOf(() => [corner('bottom', 'left'), edge('bottom'), corner('bottom', 'right')]),
  ];
  const heights = [radius, 'auto', 40, 'auto', radius] as const;
  return {
    unbreakable: true,
    table: { widths, body, heights: [...heights] },
    layout: {
      defaultBorder: false,
      hLineWidth: (row) => (row === 0 || row === body.length ? line : 0),
      // A box has its two corners and what lies between; the fourth column is the gap to the next one.
      vLineWidth: (column) => (column % 4 === 0 || column % 4 === 3 ? line : 0),
      hLineColor: pdfColors.rule,
      vLineColor: pdfColors.rule,
      paddingLeft: () => 0,
      paddingRight: () => 0,
      paddingTop: () => 0,
      paddingBottom: () => 0,
    },
  };
}

export const pdfSignatureBox = (box: SignatureBox) => pdfSignatureBoxes(box);

const nameOf = (name: string): Content => ({
  text: name || ' ',
  bold: true,
  fontSize: 10,
  margin: [0, 2, 0, 0],
  // Two lines.
  maxHeight: 24,
});

const labelOf = (text: string): Content => ({
  text,
  fontSize: 8,
  color: pdfColors.grey,
  margin: [0, 3, 0, 6 - radius],
});

/*
 * Tables have square corners, so a box is put together: four round corners, four edges, and what it holds.
 */
const line = 0.8;
const radius = 4;

const between = (...content: Content[]): TableCell[] => [
  { stack: [], border: [true, false, false, false] },
  { stack: content, margin: [9 - radius, 0] },
  { stack: [], border: [false, false, true, false] },
];

const edge = (side: 'top' | 'bottom'): TableCell => ({
  stack: [],
  border: [false, side === 'top', false, side === 'bottom'],
});

function corner(row: 'top' | 'bottom', column: 'left' | 'right'): TableCell {
  const size = radius + line;
  const x = column === 'left' ? line / 2 : size - line / 2;
  const y = row === 'top' ? line / 2 : size - line / 2;
  const [innerX, innerY] = [size - x > x ? size : 0, size - y > y ? size : 0];
  const bow = `M${x} ${innerY} Q${x} ${y} ${innerX} ${y}`;
  return {
    stack: [
      {
        svg: `<svg width="${size}" height="${size}"><path d="${bow}" fill="none" stroke="${pdfColors.rule}" stroke-width="${line}"/></svg>`,
        relativePosition: { x: column === 'left' ? -line : 0, y: row === 'top' ? -line : 0 },
      },
    ],
  };
}
