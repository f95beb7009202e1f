import { toLowerCaseTr } from '#/kit/text/turkish';
import {
  Field,
  listOf,
  mapOf,
  type PartValue,
  part,
  record,
  text,
  textOr,
  typedText,
  whole,
} from '#/model/record';
import { type Fields, serverTime } from '#/model/writes';

/** Work with its price for the customer; 0 when only the technician is paid for it. */
const labourPriceItem = part({ id: text, ad: typedText, birim: textOr('iş'), fiyat: whole });
export type LabourPriceItem = PartValue<typeof labourPriceItem>;

const payById = new Field<Record<string, number>>((stored, now, document) =>
  Object.fromEntries(Object.entries(mapOf(whole).read(stored, now, document)).filter(([, pay]) => pay > 0)),
);

/** Two documents, for salespeople see the prices but not what technicians earn. */
export const labourPrices = record({ kalemler: listOf(labourPriceItem) });
export const labourPay = record({ tutarlar: payById });

export interface LabourRow extends LabourPriceItem {
  /** What the technician earns. */
  hakedis: number;
}

const isFilled = (row: LabourRow) => row.ad.trim() !== '' || row.fiyat >= 1 || row.hakedis >= 1;

/** What has to be mended before the list can be saved; null when nothing. */
export function validateLabourRows(rows: readonly LabourRow[]): string | null {
  const filled = rows.filter(isFilled);
  if (filled.length > 200) return 'Listede en çok 200 kalem olur.';
  const names = new Set<string>();
  for (const row of filled) {
    const name = row.ad.trim();
    if (name === '') return 'Her satırın adını yaz.';
    if (row.fiyat < 1 && row.hakedis < 1) {
      return `"${name}" için müşteri fiyatını ya da ustanın hak edişini yaz.`;
    }
    if (names.has(toLowerCaseTr(name))) return `"${name}" iki kez yazılmış.`;
    names.add(toLowerCaseTr(name));
  }
  return null;
}

/** The whole documents "fiyatlar" and "hakedis", written together. */
export function labourListDocuments(
  rows: readonly LabourRow[],
  by: string,
): { fiyatlar: Fields; hakedis: Fields } {
  const filled = rows.filter(isFilled);
  const written = { yazan: by, tarih: serverTime };
  const paid = filled.filter((row) => row.hakedis > 0);
  const tutarlar = Object.fromEntries(paid.map((row) => [row.id, row.hakedis]));
  return {
    fiyatlar: { ...labourPrices.whole({ kalemler: filled }), ...written },
    hakedis: { ...labourPay.whole({ tutarlar }), ...written },
  };
}

/** The list as it begins: older accounts hold only what technicians earn for each kind of work. */
export function labourItemsFromTariff(
  tariff: readonly { ad: string; tutar: number }[],
  newId: () => string,
): { prices: LabourPriceItem[]; earnings: Record<string, number> } {
  const named = tariff.filter((entry) => entry.ad.trim() !== '').map((entry) => ({ id: newId(), ...entry }));
  return {
    prices: named.map(({ id, ad }) => ({ id, ad: ad.trim(), birim: 'iş', fiyat: 0 })),
    earnings: Object.fromEntries(named.filter((one) => one.tutar > 0).map((one) => [one.id, one.tutar])),
  };
}
