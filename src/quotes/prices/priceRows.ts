import { startOfDay } from '#/kit/text/calendar';
import { amountFieldText, enteredAmount } from '#/kit/text/money';
import type { ServicePriceEntry, UserRecord } from '#/model/user';
import type { Fields } from '#/model/writes';

/** A line of the list as it is typed. */
export interface PriceRow {
  key: string;
  ad: string;
  birim: string;
  fiyat: string;
}

/** No more are read back. */
export const mostPriceRows = 40;

const suggestions = [
  { ad: 'Servis çıkış ücreti', birim: 'iş' },
  { ad: 'Keşif ücreti', birim: 'iş' },
  { ad: 'Arıza tespit ücreti', birim: 'iş' },
  { ad: 'Saatlik işçilik', birim: 'saat' },
  { ad: 'Mesai dışı / acil servis farkı', birim: 'iş' },
];
export const priceSuggestions = (rows: readonly PriceRow[]) =>
  suggestions.filter(({ ad }) => rows.every((row) => row.ad.trim() !== ad));

export const priceRowOf = (entry: Partial<ServicePriceEntry>, key: string): PriceRow => ({
  key,
  ad: entry.ad ?? '',
  birim: entry.birim ?? 'iş',
  fiyat: amountFieldText(Math.max(entry.fiyat ?? 0, 0)),
});

/** A unit alone says nothing. */
const isBlankPriceRow = ({ ad, fiyat }: PriceRow) => !ad.trim() && enteredAmount(fiyat) < 1;

export const priceEntries = (rows: readonly PriceRow[]): ServicePriceEntry[] =>
  rows
    .filter((row) => !isBlankPriceRow(row))
    .map(({ ad, birim, fiyat }) => ({
      ad: ad.trim(),
      birim: birim.trim() || 'iş',
      fiyat: enteredAmount(fiyat),
    }));

export function priceRowProblems(row: PriceRow): { ad?: string; fiyat?: string } {
  if (isBlankPriceRow(row)) return {};
  return {
    ...(!row.ad.trim() && { ad: 'Hizmeti yaz' }),
    ...(enteredAmount(row.fiyat) < 1 && { fiyat: 'Fiyatı yaz' }),
  };
}

export const isSameList = (a: readonly ServicePriceEntry[], b: readonly ServicePriceEntry[]) =>
  JSON.stringify(a) === JSON.stringify(b);

interface PriceList {
  entries: readonly ServicePriceEntry[];
  /** As the list was last stored. */
  saved: readonly ServicePriceEntry[];
  withStock: boolean;
  savedWithStock: boolean;
}

/**
 * What was changed here, to store it; null when nothing was. The list is valid from the day on which its prices
 * changed.
 */
export function priceListChanges(
  { entries, saved, withStock, savedWithStock }: PriceList,
  stored: Pick<UserRecord, 'fiyatYururluk'>,
  now: Date,
): (Fields & { fiyatYururluk?: Date }) | null {
  const isSame = isSameList(entries, saved);
  if (isSame && withStock === savedWithStock) return null;
  return {
    ...(!isSame && { hizmetFiyatlari: entries }),
    ...(withStock !== savedWithStock && { fiyatListesiStok: withStock }),
    ...((!isSame || !stored.fiyatYururluk) && { fiyatYururluk: startOfDay(now) }),
  };
}
