import { parseMoneyText } from '#/kit/text/money';
import { roundAwayFromZero } from '#/kit/text/numbers';

/** Older lists still have the rates from before July 2023. */
const successors: ReadonlyMap<number, number> = new Map([
  [18, 20],
  [8, 10],
]);

interface ImportVat {
  rate: number;
  /** The old rate that it took the place of. */
  instead?: number;
}

/** "%18", "18" and "0,18" all are 20 today. Null for what is no rate. */
export function parseImportVat(cell: string): ImportVat | null {
  const text = cell.replaceAll('%', '').trim();
  if (text === '') return { rate: 20 };
  const value = parseMoneyText(text);
  if (value === null || value < 0) return null;
  const percent = value > 0 && value < 1 ? value * 100 : value;
  const rate = roundAwayFromZero(percent);
  if (Math.abs(percent - rate) > 0.01) return null;
  const successor = successors.get(rate);
  if (successor !== undefined) return { rate: successor, instead: rate };
  return [0, 1, 10, 20].includes(rate) ? { rate } : null;
}
