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

export const labourRowsOf = (rows: readonly LabourPriceRow[]): LabourRow[] =>
  rows.map((row) => ({ ...row, fiyat: enteredAmount(row.fiyat), hakedis: enteredAmount(row.hakedis) }));

/** Equal for lists that would be stored alike. */
export const labourListSignature = (rows: readonly LabourPriceRow[]) =>
  JSON.stringify(labourListDocuments(labourRowsOf(rows), ''));
