import { amountFieldText, enteredAmount, formatLira, parseMoneyText } from '#/kit/text/money';
import { formatDecimalTr } from '#/kit/text/numbers';
import { findByWords, searchKey } from '#/kit/text/turkish';
import type { LabourLine } from '#/model/labourLine';
import type { LabourPriceItem } from '#/model/labourList';

const labourUnits = ['iş', 'adet', 'metre', 'm²', 'saat', 'gün'];
export const unitsWith = (unit: string) =>
  labourUnits.includes(unit) ? labourUnits : [...labourUnits, unit];

export const labourItemsMatching = (items: readonly LabourPriceItem[], query: string) =>
  findByWords(
    items,
    searchKey(query),
    (text) =>
      ({ ad }) =>
        searchKey(ad).includes(text),
  );

export const labourPriceText = ({ fiyat, birim }: LabourPriceItem) =>
  birim === 'iş' ? formatLira(fiyat) : `${formatLira(fiyat)} / ${birim}`;

/** An empty field means one. Null while it isn't a quantity. */
export function pickedLabourQuantity(typed: string): number | null {
  if (typed.trim() === '') return 1;
  const quantity = parseMoneyText(typed);
  return quantity !== null && quantity > 0 ? quantity : null;
}

/** What the sheet's fields hold, for a listed item as well as for labour typed by hand. */
export interface LabourFields {
  ad: string;
  adet: string;
  birim: string;
  birimFiyat: string;
}
export const fieldsOfLabourLine = (line: LabourLine | undefined): LabourFields => ({
  ad: line?.ad ?? '',
  adet: formatDecimalTr(line?.adet ?? 1),
  birim: line?.birim ?? 'iş',
  birimFiyat: amountFieldText(line?.birimFiyat ?? 0),
});

export const listedLabourLine = ({ id, ad, birim, fiyat }: LabourPriceItem, adet: number): LabourLine => ({
  kalemId: id,
  ad,
  birim,
  adet,
  birimFiyat: fiyat,
});

/** Null while something is missing. */
export function manualLabourLine(fields: LabourFields): LabourLine | null {
  const adet = pickedLabourQuantity(fields.adet);
  const birimFiyat = enteredAmount(fields.birimFiyat);
  const ad = fields.ad.trim();
  return adet && birimFiyat > 0 && ad ? { kalemId: '', ad, birim: fields.birim, adet, birimFiyat } : null;
}
