import { compareByDateDescending } from '#/kit/text/order';
import { foldForSearch } from '#/kit/text/turkish';
import type { LineItem } from '#/model/lineItem';
import type { QuoteRecord } from '#/model/quote';
import { isMap } from '#/model/record';
import { nameKey } from '#/model/stockSearch';
import { readPreference, writePreference } from '#/platform/preferences';

/** What somebody wrote on a line before, so that he doesn't type it again. */
export interface EarlierLine {
  ad: string;
  birim: string;
  fiyat: number;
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
    .map(({ ad, birim, birimFiyat }) => ({ ad, birim, fiyat: birimFiyat }));
  const found = new Map<string, EarlierLine>();
  for (const line of [...recent, ...quoted]) {
    const key = nameKey(line.ad);
    if (key && !found.has(key)) found.set(key, line);
  }
  return [...found.values()];
}

/** Those that begin or go on as what is being typed. */
export function offeredLines(lines: readonly EarlierLine[], typed: string): EarlierLine[] {
  const text = foldForSearch(typed.trim());
  return lines
    .filter(({ ad }) => foldForSearch(ad).includes(text) && foldForSearch(ad) !== text)
    .slice(0, mostOffered);
}

/** What can't be read is nothing. */
export async function readRecentLines(uid: string): Promise<EarlierLine[]> {
  try {
    const stored: unknown = JSON.parse(await readPreference(keyOf(uid), '[]'));
    return (Array.isArray(stored) ? stored : []).filter(isMap).flatMap(({ ad, birim, fiyat }) => {
      if (typeof ad !== 'string' || !ad.trim()) return [];
      const unit = typeof birim === 'string' && birim ? birim : 'adet';
      return { ad, birim: unit, fiyat: Number.isInteger(fiyat) ? (fiyat as number) : 0 };
    });
  } catch {
    return [];
  }
}

export async function rememberLine(uid: string, { ad, birim, birimFiyat }: LineItem): Promise<void> {
  const lines = earlierLines([{ ad, birim, fiyat: birimFiyat }, ...(await readRecentLines(uid))], []);
  await writePreference(keyOf(uid), JSON.stringify(lines.slice(0, mostKept))).catch((error) =>
    console.error('Son malzemeler saklanamadı: ', error),
  );
}
