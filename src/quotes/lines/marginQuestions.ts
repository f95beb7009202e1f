import { type LineItem, lineAmount } from '#/model/lineItem';

/** What a whole quote's margin depends on; "" when no line stands on a card, so that nothing can be known. */
export function quoteMarginKey(quoteId: string, lines: readonly LineItem[], amount: number): string {
  const known = lines.filter((line) => line.stokId).map(({ stokId, miktar }) => `${stokId}:${miktar}`);
  return quoteId || known.length > 0 ? [quoteId, amount, ...known].join('|') : '';
}

/** The lines that can sell below cost by themselves. */
export const linesWithKnownCost = (lines: readonly LineItem[]) =>
  lines.filter((line) => line.stokId && line.miktar > 0);

export const lineLossKey = (lines: readonly LineItem[]) =>
  linesWithKnownCost(lines)
    .map((line) => `${line.stokId}:${line.miktar}:${lineAmount(line)}`)
    .join('|');

export function lossItemsText(names: readonly string[]): string | null {
  if (names.length === 0) return null;
  return names.length === 1 ? `Bu kalem zararına: ${names[0]}` : `Bu kalemler zararına: ${names.join(', ')}`;
}
