import { sumOf } from '#/kit/text/numbers';
import {
  decimalOr,
  Field,
  listOf,
  oneOf,
  type PartValue,
  part,
  text,
  textOrNull,
  truth,
  typedText,
} from '#/model/record';

/** Material on its way between depot, vehicle and job; it has no price. */
export const materialLine = part({
  ad: typedText,
  miktar: decimalOr(1),
  birim: text,
  stokId: textOrNull.leftOutWhenEmpty,
  /** The depot has laid it out. */
  hazir: truth.leftOutWhenEmpty,
  /** Where used material was taken from. */
  kaynak: oneOf(['depo', 'arac'], '').leftOutWhenEmpty,
});
export type MaterialLine = PartValue<typeof materialLine>;

export const materialLines = listOf(materialLine);

/** As it comes onto a list: not laid out yet, and taken from nowhere. */
export const newMaterialLine = ({
  ad,
  miktar,
  birim,
  stokId,
}: Pick<MaterialLine, 'ad' | 'miktar' | 'birim' | 'stokId'>): MaterialLine => ({
  ad,
  miktar,
  birim,
  stokId,
  hazir: false,
  kaynak: '',
});

/** Null while nothing was recorded; an empty list says that nothing was used. */
export const usedMaterial = new Field<MaterialLine[] | null>(
  (stored, now, document) => (Array.isArray(stored) ? materialLines.read(stored, now, document) : null),
  (lines) => lines && materialLines.write(lines),
);

/** Less than half a gram is a rounding error, no material. */
export const leastQuantity = 0.0005;

type Material = Pick<MaterialLine, 'ad' | 'birim' | 'stokId'>;

/** Linked material is told by its stock card, the rest by name and unit. */
export const isSameMaterialLine = (a: Material, b: Material) =>
  a.stokId || b.stokId ? a.stokId === b.stokId : a.ad.trim() === b.ad.trim() && a.birim === b.birim;

/** How much there is of a product, on however many lines it stands. */
export const quantityOf = (wanted: Material, lines: readonly MaterialLine[]): number =>
  sumOf(lines, (line) => (isSameMaterialLine(line, wanted) ? line.miktar : 0));

/** A list may name a product on several lines: the first of each. */
export const onceEach = <Line extends Material>(lines: readonly Line[]): Line[] =>
  lines.filter((line, index) => lines.findIndex((one) => isSameMaterialLine(one, line)) === index);

/** The depot may have found the stock card of a line that was typed by hand. */
export function withDepotStockMatch(line: MaterialLine, known: readonly MaterialLine[]): MaterialLine {
  if (line.stokId) return line;
  const { stokId } =
    known.find((one) => one.stokId && one.ad.trim() === line.ad.trim() && one.birim === line.birim) ?? line;
  return stokId ? { ...line, stokId } : line;
}
