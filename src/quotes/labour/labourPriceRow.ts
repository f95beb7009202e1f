import type { LabourLists } from '#/data/loadLabourLists';
import { mergedRows } from '#/kit/controls/editList';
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

/** A colleague may have entered other prices while the page stood open. */
export const mergedLabourRows = (
  rows: readonly LabourPriceRow[],
  before: readonly LabourPriceRow[],
  now: readonly LabourPriceRow[],
) => mergedRows(rows, before, now, ({ id }) => id);

export const labourRowsOf = (rows: readonly LabourPriceRow[]): LabourRow[] =>
  rows.map((row) => ({ ...row, fiyat: enteredAmount(row.fiyat), hakedis: enteredAmount(row.hakedis) }));

export function listsOfRows(rows: readonly LabourPriceRow[]): LabourLists {
  const prices = labourRowsOf(rows);
  return { prices, earnings: Object.fromEntries(prices.map(({ id, hakedis }) => [id, hakedis])) };
}

/** Equal for lists that would be stored alike. */
export const labourListSignature = (rows: readonly LabourPriceRow[]) =>
  JSON.stringify(labourListDocuments(labourRowsOf(rows), ''));
