import { roundAwayFromZero, roundToThousandths } from '#/kit/text/numbers';
import { searchKey, toLowerCaseTr } from '#/kit/text/turkish';
import { invoiceLineTotal, type StockLineRecord } from '#/model/purchaseInvoice';
import type { StockCardRecord } from '#/model/stockCard';
import { findItemByNameOrCode } from '#/model/stockSearch';

/** Two codes are one when only their capitals differ. */
export const codeKey = (code: string) => toLowerCaseTr(code.trim());

const onlyOne = <T>(found: readonly T[]) => (found.length === 1 ? found[0] : undefined);

/** "KOMBİ24KW" says "kombi", too. */
const wordsOf = (name: string): string[] => searchKey(name).match(/\p{L}{3,}/gu) ?? [];

const areAlike = (name: string, other: string) => {
  const words = wordsOf(other);
  return searchKey(name) === searchKey(other) || wordsOf(name).some((word) => words.includes(word));
};

/** Some programs write one code beside all that they sell: it says nothing about any of it. */
export function withoutCodesOfAll(lines: readonly StockLineRecord[]): readonly StockLineRecord[] {
  let left = lines;
  for (const key of ['kod', 'aliciKodu', 'barkod'] as const) {
    const names = new Map<string, string>();
    const ofAll = new Set<string>();
    for (const line of lines) {
      const code = codeKey(line[key]);
      const name = names.get(code) ?? line.ad;
      names.set(code, name);
      if (!areAlike(name, line.ad)) ofAll.add(code);
    }
    left = left.map((line) => (ofAll.has(codeKey(line[key])) ? { ...line, [key]: '' } : line));
  }
  return left;
}

/**
 * The card that a line of an invoice means. Codes come before the name, and a code that several cards share says
 * nothing. Many senders number their goods by themselves: "1042" is one's boiler and another's fuse. So a code that
 * isn't the sender's own needs a word that both names have.
 */
export function matchStockCardForLine(
  cards: readonly StockCardRecord[],
  line: StockLineRecord,
  supplierId: string,
): StockCardRecord | undefined {
  const withCode = (key: 'kod' | 'tedarikciKodu', code: string) =>
    code.trim() === '' ? [] : cards.filter((card) => codeKey(card[key]) === codeKey(code));
  const withBarcode = (code: string) =>
    code.trim() === '' ? [] : cards.filter((card) => card.barkod.trim() === code.trim());

  const ifAlike = (card: StockCardRecord | undefined) =>
    card && areAlike(card.ad, line.ad) ? card : undefined;

  const fromSupplier = withCode('tedarikciKodu', line.kod);
  return (
    onlyOne(withCode('kod', line.aliciKodu)) ??
    (supplierId ? fromSupplier.find((card) => card.tedarikciId === supplierId) : undefined) ??
    ifAlike(onlyOne(fromSupplier)) ??
    ifAlike(onlyOne(withCode('kod', line.kod))) ??
    onlyOne(withBarcode(line.kod)) ??
    onlyOne(withBarcode(line.barkod)) ??
    findItemByNameOrCode(cards, line.ad)
  );
}

/** Stock and prices are kept in the card's unit; a unit that can't be converted is asked about later. */
export function linkLineToCard(line: StockLineRecord, card: StockCardRecord | undefined): StockLineRecord {
  if (!card) return line;
  const linked = { ...line, stokId: card.id };
  return convertLineToCardUnit(linked, card) ?? linked;
}

/** `factor` is how many of the card's units are in one of the line's. What the line costs stays. */
export function convertLineToCardUnit(
  line: StockLineRecord,
  card: StockCardRecord,
  factor = line.birim === 'paket' ? card.paketMiktari : 0,
): StockLineRecord | undefined {
  if (line.birim === card.birim) return line;
  const miktar = roundToThousandths(line.miktar * factor);
  if (!Number.isFinite(miktar) || !(factor > 0) || miktar <= 0) return undefined;
  const total = invoiceLineTotal(line);
  return {
    ...line,
    miktar,
    birim: card.birim,
    birimFiyat: roundAwayFromZero(total / miktar),
    tutar: total >= 1 ? total : null,
  };
}

export const lineUnitDiffersFromCard = (line: StockLineRecord, card: StockCardRecord | undefined) =>
  card !== undefined && line.stokId === card.id && line.birim !== card.birim;

export const unitQuestionText = (line: StockLineRecord, card: StockCardRecord) =>
  `Faturada ${line.birim}, kartta ${card.birim}: 1 ${line.birim} kaç ${card.birim}?`;
