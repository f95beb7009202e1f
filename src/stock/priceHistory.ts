import { formatDayMonth } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { roundAwayFromZero } from '#/kit/text/numbers';
import { compareDates } from '#/kit/text/order';
import { type QuoteRecord, quoteNumberLabel } from '#/model/quote';

/** What was once asked for a product. */
export interface QuotePriceEntry {
  price: number;
  customerName: string;
  date: Date;
  quoteNumber: string;
}

const isNotRevisedQuote = ({ durum }: Pick<QuoteRecord, 'durum'>) => durum !== 'revize';

/** Earliest first. Lines typed by hand belong to the card by their name. */
export function priceHistoryFromQuotes(
  quotes: readonly QuoteRecord[],
  cardName: string,
  cardId: string | null,
): QuotePriceEntry[] {
  const nameKey = cardName.trim().toLowerCase();
  const entries: QuotePriceEntry[] = [];
  for (const quote of quotes.filter(isNotRevisedQuote)) {
    for (const { stokId, ad, birimFiyat } of quote.malzemeler) {
      const isOfCard = cardId !== null && stokId === cardId;
      const isNamesake = nameKey !== '' && ad.trim().toLowerCase() === nameKey;
      if (birimFiyat < 1 || !(isOfCard || isNamesake)) continue;
      entries.push({
        price: birimFiyat,
        customerName: quote.musteriAd,
        date: quote.tarih,
        quoteNumber: quoteNumberLabel(quote),
      });
    }
  }
  return entries.sort((a, b) => compareDates(a.date, b.date));
}

/** "3 Mart: 1.000 ₺ → 9 Nisan: 1.200 ₺ (+%20)"; "" while there is nothing to compare. */
export function priceHistorySummary(entries: readonly QuotePriceEntry[]): string {
  const [before, after] = entries.slice(-2);
  if (!before || !after) return '';
  if (before.price === after.price) return `Son iki teklifte fiyat aynı: ${formatLira(after.price)}`;
  const change = roundAwayFromZero(((after.price - before.price) * 100) / before.price);
  const said = ({ date, price }: QuotePriceEntry) => `${formatDayMonth(date)}: ${formatLira(price)}`;
  return `${said(before)} → ${said(after)} (${after.price > before.price ? '+' : ''}%${change})`;
}
