import type { LabourLists } from '#/data/loadLabourLists';
import { amountFieldText, enteredAmount } from '#/kit/text/money';
import { type LabourRow, labourListDocuments } from '#/model/labourList';

/** One kind of work in the editor, its amounts as typed. */
export interface LabourPriceRow {
  id: string;
  ad: string;
  birim: string;
  fiyat: string;
  hakedis: string;
}

export const rowsOfLists = ({ prices, earnings }: LabourLists): LabourPriceRow[] =>
  prices.map(({ id, ad, birim, fiyat }) => ({
    id,
    ad,
    birim,
    fiyat: amountFieldText(Math.max(fiyat, 0)),
    hakedis: amountFieldText(earnings[id] ?? 0),
  }));

/**
 * What was changed here, in the list as it is stored by now: a colleague may have entered other prices while the page
 * stood open. `before` is the list that the rows began from.
 */
export function mergedLabourRows(
  rows: readonly LabourPriceRow[],
  before: readonly LabourPriceRow[],
  now: readonly LabourPriceRow[],
): LabourPriceRow[] {
  const known = new Map(before.map((row) => [row.id, row]));
  const stored = new Map(now.map((row) => [row.id, row]));
  const kept = rows.flatMap((row) => {
    const was = known.get(row.id);
    if (!was) return [row];
    const changed = Object.entries(row).filter(([key, value]) => value !== was[key as keyof LabourPriceRow]);
    const current = stored.get(row.id);
    if (!current) return changed.length > 0 ? [row] : [];
    return [{ ...current, ...Object.fromEntries(changed) }];
  });
  const here = new Set(kept.map((row) => row.id));
  return [...kept, ...now.filter(({ id }) => !known.has(id) && !here.has(id))];
}

export const labourRowsOf = (rows: readonly LabourPriceRow[]): LabourRow[] =>
  rows.map((row) => ({ ...row, fiyat: enteredAmount(row.fiyat), hakedis: enteredAmount(row.hakedis) }));

export function listsOfRows(rows: readonly LabourPriceRow[]): LabourLists {
  const prices = labourRowsOf(rows);
  return { prices, earnings: Object.fromEntries(prices.map(({ id, hakedis }) => [id, hakedis])) };
}

/** Equal for lists that would be stored alike. */
export const labourListSignature = (rows: readonly LabourPriceRow[]) =>
  JSON.stringify(labourListDocuments(labourRowsOf(rows), ''));
