import { equalsFoldedTr } from '#/kit/text/turkish';
import type { MaterialLine } from '#/model/materialLine';
import type { StockCardRecord } from '#/model/stockCard';
import { findItemByNameOrCode } from '#/model/stockSearch';

/** Two products may have one name. */
const isSameLine = (a: MaterialLine, b: MaterialLine) =>
  a.stokId && b.stokId
    ? a.stokId === b.stokId
    : equalsFoldedTr(a.ad.trim(), b.ad.trim()) && a.birim === b.birim;

/** The list with a line changed or added. What is added twice keeps its place and takes the new quantity. */
export function withMaterialLine(
  lines: readonly MaterialLine[],
  place: number | undefined,
  line: MaterialLine,
) {
  const known = place === undefined ? lines.findIndex((one) => isSameLine(one, line)) : -1;
  if (known >= 0) {
    const materials = lines.map((one, at) => (at === known ? { ...one, miktar: line.miktar } : one));
    return { materials, replaced: true };
  }
  const materials =
    place === undefined ? [...lines, line] : lines.map((one, at) => (at === place ? line : one));
  return { materials, replaced: false };
}

/**
 * A line that was typed by hand goes to the depot with its stock card. One that counts in another unit isn't
 * meant: ten metres would leave the shelf as ten rolls.
 */
export function linkedToStock(line: MaterialLine, cards: readonly StockCardRecord[]): MaterialLine {
  if (line.stokId) return line;
  const card = findItemByNameOrCode(cards, line.ad);
  return card?.birim === line.birim ? { ...line, stokId: card.id } : line;
}
