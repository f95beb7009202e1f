import type { StockCardRecord } from '#/model/stockCard';
import type { StockCount } from '#/model/stockCount';
import { printedBarcode } from '#/model/stockSearch';

/** The one line of a count that a bar code means; else the reason why there is none, for who holds the camera. */
export function findCountLineByBarcode(
  lines: StockCount['satirlar'],
  cards: readonly Pick<StockCardRecord, 'id' | 'barkod'>[],
  code: string,
): { key: string } | { message: string } {
  const read = printedBarcode(code.trim());
  const meant = new Set(
    read === ''
      ? []
      : cards.filter((card) => printedBarcode(card.barkod.trim()) === read).map((card) => card.id),
  );
  const found = Object.keys(lines).filter((key) => meant.has(lines[key]!.stokId ?? ''));
  if (found.length > 1) return { message: `Bu barkod ${found.length} kalemde var; sayıyı elle yaz.` };
  return found[0] === undefined ? { message: 'Bu barkod bu sayımda yok.' } : { key: found[0] };
}
