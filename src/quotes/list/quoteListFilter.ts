import { compareByDateAscending } from '#/kit/text/order';
import { foldForSearch } from '#/kit/text/turkish';
import { isAwaitingApproval, isQuoteDraftOrSent, type QuoteRecord, quoteNumberLabel } from '#/model/quote';
import { quoteOpenBalance } from '#/model/quoteBalance';
import { isAwaitingFollowUp } from '#/model/quoteLists';
import type { UserRecord } from '#/model/user';
import { showsRemainingBalance } from '#/quotes/page/quotePageTexts';
import { hasSoughtNumber, soughtQuoteNumber } from '#/quotes/search/soughtQuoteNumber';

const filters = [
  { key: 'acik', label: 'Açık' },
  { key: 'onay', label: 'Onay bekleyen' },
  { key: 'donus', label: 'Dönüş bekleyen' },
  { key: 'kabul', label: 'Kabul' },
  { key: 'alacak', label: 'Tahsil edilecek' },
  { key: 'ret', label: 'Ret' },
  { key: 'hepsi', label: 'Tümü' },
] as const;
type QuoteListFilter = (typeof filters)[number]['key'];

/** Who works alone approves nothing, and collects his money on the jobs. */
export const offeredFilters = (business: UserRecord) =>
  filters.filter(
    ({ key }) =>
      (key !== 'onay' || business.isletme) && (key !== 'alacak' || showsRemainingBalance(business)),
  );

export const usableFilter = (asked: string | undefined, business: UserRecord): QuoteListFilter =>
  offeredFilters(business).find(({ key }) => key === asked)?.key ?? 'acik';

export function quoteMatchesListFilter(quote: QuoteRecord, filter: QuoteListFilter, now: Date): boolean {
  switch (filter) {
    case 'acik':
      return isQuoteDraftOrSent(quote);
    case 'onay':
      return isAwaitingApproval(quote);
    case 'donus':
      return isAwaitingFollowUp(quote, now);
    case 'alacak':
      return quoteOpenBalance(quote) >= 1;
    case 'kabul':
      return quote.durum === 'kabul';
    case 'ret':
      return quote.durum === 'ret' || quote.durum === 'iptal';
    case 'hepsi':
      return true;
  }
}

/** Oldest first, with those that are older than the list itself. */
export function pendingApprovalQuotes(listed: readonly QuoteRecord[], waiting: readonly QuoteRecord[]) {
  const known = new Set(listed.map(({ id }) => id));
  return [...listed, ...waiting.filter(({ id }) => !known.has(id))]
    .filter(isAwaitingApproval)
    .sort(compareByDateAscending);
}

/** Folded once: the search runs through the whole list with every letter. */
const searchTexts = new WeakMap<QuoteRecord, string>();

export function quoteMatchesSearch(quote: QuoteRecord, query: string): boolean {
  const number = soughtQuoteNumber(query);
  if (number && hasSoughtNumber(quote, number)) return true;
  let texts = searchTexts.get(quote);
  if (texts === undefined) {
    const { musteriAd, aciklama, cihazBaslik, yapan } = quote;
    texts = foldForSearch([quoteNumberLabel(quote), musteriAd, aciklama, cihazBaslik, yapan].join('\n'));
    searchTexts.set(quote, texts);
  }
  return foldForSearch(query)
    .split(/\s+/)
    .every((word) => texts.includes(word));
}
