import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { findByWords, foldForSearch, searchKey, toLowerCaseTr } from '#/kit/text/turkish';
import type { StockCardRecord } from '#/model/stockCard';

export const brandModelLine = ({ marka, model }: Pick<StockCardRecord, 'marka' | 'model'>) =>
  joinNonBlankWithDot([marka, model]);

/** "Vana  1/2" and "VANA 1/2" are one product; "sise" and "şişe" may be two. */
export const nameKey = (name: string) => toLowerCaseTr(name.trim()).replace(/\s+/g, ' ');

/** The card that a typed or read text means: by name before all codes, wherever it stands in the list. */
export function findItemByNameOrCode(
  cards: readonly StockCardRecord[],
  text: string,
): StockCardRecord | undefined {
  const key = searchKey(text);
  if (key === '') return undefined;
  return (
    cards.find((card) => searchKey(card.ad) === key) ??
    cards.find((card) => [card.kod, card.tedarikciKodu, card.barkod].some((code) => searchKey(code) === key))
  );
}

/** An American product's code is printed with 12 digits, and many scanners put a 0 before them: both mean one card. */
export const printedBarcode = (code: string) => (/^0\d{12}$/.test(code) ? code.slice(1) : code);

/** "12.000" is typed as "12000", too. */
const foldForStock = (text: string) => foldForSearch(text).replace(/(\d)[.,]/g, '$1');

/** Folded once per card: the search runs through thousands with every letter. */
const searchTexts = new WeakMap<StockCardRecord, string>();
export function stockSearchText(card: StockCardRecord): string {
  let texts = searchTexts.get(card);
  if (texts === undefined) {
    const { ad, barkod, kod, kategori, tedarikciKodu } = card;
    texts = foldForStock([ad, barkod, kod, kategori, tedarikciKodu, brandModelLine(card)].join('\n'));
    searchTexts.set(card, texts);
  }
  return texts;
}

export function stockCardsMatching(
  cards: readonly StockCardRecord[],
  query: string,
): readonly StockCardRecord[] {
  const sought = foldForStock(query.trim());
  if (sought === '') return cards;
  return findByWords(cards, sought, (text) => (card) => stockSearchText(card).includes(text));
}

/**
 * What to look for when an invoice or a list says more than the card: words are left off the end until a card has the
 * rest. "" when none has; sizes and numbers alone would find anything.
 */
export function queryThatFinds(cards: readonly StockCardRecord[], text: string): string {
  const words = text.trim().split(/\s+/);
  do {
    const query = words.join(' ');
    if (query && stockCardsMatching(cards, query).length > 0) return query;
    words.pop();
  } while (words.some((word) => /\p{L}{3}/u.test(word)));
  return '';
}
