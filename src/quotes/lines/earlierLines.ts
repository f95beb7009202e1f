import { compareByDateDescending } from '#/kit/text/order';
import { foldForSearch } from '#/kit/text/turkish';
import type { LineItem } from '#/model/lineItem';
import type { QuoteRecord } from '#/model/quote';
import { isMap } from '#/model/record';
import type { StockCardRecord } from '#/model/stockCard';
import { findItemByNameOrCode, nameKey, stockCardsMatching } from '#/model/stockSearch';
import { readPreference, writePreference } from '#/platform/preferences';

/** What somebody wrote on a line before, so that he doesn't type it again. */
export interface EarlierLine {
  stokId: string | null;
  ad: string;
  birim: string;
  fiyat: number;
}

/** What a tap puts on a new line, at the price that holds today. */
export interface OfferedLine extends EarlierLine {
  card: StockCardRecord | undefined;
}

const keyOf = (uid: string) => `sonMalzemeler_${uid}`;
const mostKept = 40;
const mostOffered = 6;

/** The lines used last on this phone, then those of earlier quotes; each name once. */
export function earlierLines(
  recent: readonly EarlierLine[],
  quotes: readonly Pick<QuoteRecord, 'tarih' | 'malzemeler'>[],
): EarlierLine[] {
  const quoted = [...quotes]
    .sort(compareByDateDescending)
    .flatMap(({ malzemeler }) => malzemeler)
    .map(({ stokId, ad, birim, birimFiyat }) => ({ stokId, ad, birim, fiyat: birimFiyat }));
  const found = new Map<string, EarlierLine>();
  for (const line of [...recent, ...quoted]) {
    const key = nameKey(line.ad);
    if (key && !found.has(key)) found.set(key, line);
  }
  return [...found.values()];
}

/** Those that begin or go on as what is being typed; then what else the stock has of it. */
export function offeredLines(
  lines: readonly EarlierLine[],
  typed: string,
  cards: readonly StockCardRecord[],
): OfferedLine[] {
  const text = foldForSearch(typed.trim());
  const written = lines
    .filter(({ ad }) => foldForSearch(ad).includes(text))
    .slice(0, mostOffered)
    .map((line) => atTodaysPrice(line, cards))
    // Typed in full, only its card is left to offer.
    .filter(({ ad, card }) => card || foldForSearch(ad) !== text);
  const others = (text ? stockCardsMatching(cards, text) : [])
    .filter((card) => !written.some((line) => line.card === card))
    .map((card) => ({ stokId: card.id, ad: card.ad, birim: card.birim, fiyat: card.satisFiyati, card }));
  return [...written, ...others].slice(0, mostOffered);
}

/** Prices rise: what was asked before holds only for goods without a price in the stock. */
function atTodaysPrice(line: EarlierLine, cards: readonly StockCardRecord[]): OfferedLine {
  const ofUnit = cards.filter(({ birim }) => birim === line.birim);
  const card =
    ofUnit.find(({ id }) => id === line.stokId) ??
    findItemByNameOrCode(stockCardsMatching(ofUnit, line.ad), line.ad);
  return { ...line, card, fiyat: card?.satisFiyati || line.fiyat };
}

/** What can't be read is nothing. */
export async function readRecentLines(uid: string): Promise<EarlierLine[]> {
  try {
    const stored: unknown = JSON.parse(await readPreference(keyOf(uid), '[]'));
    return (Array.isArray(stored) ? stored : []).filter(isMap).flatMap(({ stokId, ad, birim, fiyat }) => {
      if (typeof ad !== 'string' || !ad.trim()) return [];
      const unit = typeof birim === 'string' && birim ? birim : 'adet';
      const price = Number.isInteger(fiyat) ? (fiyat as number) : 0;
      return { stokId: typeof stokId === 'string' ? stokId : null, ad, birim: unit, fiyat: price };
    });
  } catch {
    return [];
  }
}

export async function rememberLine(uid: string, { stokId, ad, birim, birimFiyat }: LineItem): Promise<void> {
  const lines = earlierLines([{ stokId, ad, birim, fiyat: birimFiyat }, ...(await readRecentLines(uid))], []);
  await writePreference(keyOf(uid), JSON.stringify(lines.slice(0, mostKept))).catch((error) =>
    console.error('Son malzemeler saklanamadı: ', error),
  );
}
