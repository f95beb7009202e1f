import type { Content, Size, TableCell } from 'pdfmake/interfaces';
import { pdfColors } from '#/kit/pdf/pdfColors';

interface BoxLook {
  gap?: number;
  color?: string;
  fill?: string;
}

/**
 * Boxes side by side, equally high however much each of them holds. Every box has the same rows, and those of one
 * row stand level; a row is as high as its content, or at least as high as `heights` says.
 */
export function pdfBoxes(boxes: Content[][], look: BoxLook = {}, heights: (number | 'auto')[] = []): Content {
  const { gap = 10, color = pdfColors.rule, fill } = look;
  const rowOf = (cellsOf: (box: Content[]) => TableCell[]) =>
    boxes.flatMap((box, index) => (index === 0 ? cellsOf(box) : [{ stack: [] }, ...cellsOf(box)]));
  const edgeRow = (side: 'top' | 'bottom') =>
    rowOf(() => [corner(side, 'left', color, fill), edge(side, fill), corner(side, 'right', color, fill)]);
  const rows = boxes[0]!.map((_, row) => rowOf((box) => between(box[row]!, fill)));
  const body = [edgeRow('top'), ...rows, edgeRow('bottom')];
  const widths: Size[] = boxes.flatMap((_, index) => [...(index ? [gap] : []), boxRadius, '*', boxRadius]);
  return {
    unbreakable: true,
    table: {
      widths,
      body,
      heights: [boxRadius, ...rows.map((_, row) => heights[row] ?? 'auto'), boxRadius],
    },
    layout: {
      defaultBorder: false,
      hLineWidth: (row) => (row === 0 || row === body.length ? line : 0),
      // A box has its two corners and what lies between; the fourth column is the gap to the next one.
      vLineWidth: (column) => (column % 4 === 0 || column % 4 === 3 ? line : 0),
      hLineColor: color,
      vLineColor: color,
      paddingLeft: () => 0,
      paddingRight: () => 0,
      paddingTop: () => 0,
      paddingBottom: () => 0,
    },
  };
}

/** Boxes with room around what they hold. */
export const pdfBorderedBoxes = (boxes: Content[][], look?: BoxLook) =>
  pdfBoxes(
    boxes.map((content) => [{ stack: content, margin: [0, 7 - boxRadius, 0, 8 - boxRadius] }]),
    look,
  );

/*
 * Tables have square corners, so a box is put together: four round corners, four edges, and what it holds.
 */
const line = 0.8;
export const boxRadius = 4;

const filled = (fill: string | undefined) => (fill ? { fillColor: fill } : {});

const between = (content: Content, fill: string | undefined): TableCell[] => [
  { stack: [], border: [true, false, false, false], ...filled(fill) },
  { stack: [content], margin: [9 - boxRadius, 0], ...filled(fill) },
  { stack: [], border: [false, false, true, false], ...filled(fill) },
];

const edge = (side: 'top' | 'bottom', fill: string | undefined): TableCell => ({
  stack: [],
  border: [false, side === 'top', false, side === 'bottom'],
  ...filled(fill),
});

function corner(row: 'top' | 'bottom', column: 'left' | 'right', color: string, fill = 'none'): TableCell {
  const size = boxRadius + line;
  const x = column === 'left' ? line / 2 : size - line / 2;
  const y = row === 'top' ? line / 2 : size - line / 2;
  const [innerX, innerY] = [size - x > x ? size : 0, size - y > y ? size : 0];
  const bow = `M${x} ${innerY} Q${x} ${y} ${innerX} ${y}`;
  return {
    stack: [
      {
        svg: `<svg width="${size}" height="${size}">
          <path d="${bow} L${innerX} ${innerY} Z" fill="${fill}"/>
          <path d="${bow}" fill="none" stroke="${color}" stroke-width="${line}"/>
        </svg>`,
        relativePosition: { x: column === 'left' ? -line : 0, y: row === 'top' ? -line : 0 },
      },
    ],
  };
}
