import { foldForSearch } from '#/kit/text/turkish';
import { parseWholeLira } from '#/reports/import/importCells';

const side = /[\s/(]*(?<![a-z])(a|b|alacak(?:li)?|borc(?:lu)?)\)?$/;

/** "(A)", "B", "Borçlu": whose a balance is, in a column of its own. */
export const isSideOfBalance = (cell: string) => {
  const folded = foldForSearch(cell);
  return side.exec(folded)?.[0] === folded;
};

/**
 * What he owes, in whole lira. Accounting programs print no sign. Behind the amount stands (B) for "borç", or (A) for
 * "alacak": he has it to get. Null when that isn't sure, as in "-1.500 (B)".
 */
export function parseImportedBalance(text: string): number | null {
  const folded = foldForSearch(text);
  const found = side.exec(folded);
  if (!found) return parseWholeLira(text);
  const amount = parseWholeLira(folded.slice(0, found.index));
  if (amount === null) return null;
  if (found[1]!.startsWith('a')) return 0 - Math.abs(amount);
  return amount < 0 ? null : amount;
}
