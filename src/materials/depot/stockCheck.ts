import { toLowerCaseTr } from '#/kit/text/turkish';
import { quantityOf } from '#/materials/depot/requestTexts';
import type { MaterialLine } from '#/model/materialLine';
import { type MaterialRequestRecord, materialRequestLines } from '#/model/materialRequest';
import type { StockCardRecord } from '#/model/stockCard';
import { isServiceCard } from '#/model/stockLevel';

type Cards = readonly StockCardRecord[];

export const cardOf = (cards: Cards, { stokId }: MaterialLine) =>
  stokId ? cards.find(({ id }) => id === stokId) : undefined;

export const hasSameNameAsLine = (card: StockCardRecord, line: MaterialLine) =>
  toLowerCaseTr(card.ad.trim()) === toLowerCaseTr(line.ad.trim());

/** What links a line to its product, and its quantity where the product counts in another unit. */
export type StockCardFields = Partial<MaterialLine>;

/**
 * What a technician asks for in his own words comes from the card that the depot has `chosen`, or else from that of the
 * same name and unit, once there is one. A list names its cards itself.
 */
export function withStockCards(
  request: MaterialRequestRecord,
  cards: Cards,
  chosen?: StockCardFields,
): MaterialRequestRecord {
  if (request.tur !== 'ek') return request;
  const kalemler = materialRequestLines(request).map((line) => {
    if (line.stokId) return line;
    const counted = { ...line, birim: line.birim || 'adet' };
    if (chosen) return { ...counted, ...chosen };
    const card = cards.find((one) => one.birim === counted.birim && hasSameNameAsLine(one, line));
    return card ? { ...counted, stokId: card.id } : line;
  });
  return kalemler.some(({ stokId }) => stokId) ? { ...request, kalemler } : request;
}

/** What the shelf says about a line of a list. */
export function lineStock(line: MaterialLine, cards: Cards): { text: string; isShort: boolean } {
  if (!line.stokId) return { text: 'Stok dışı', isShort: false };
  const card = cardOf(cards, line);
  if (!card) return { text: 'Stoktan', isShort: false };
  if (isServiceCard(card)) return { text: 'Hizmet', isShort: false };
  const isShort = card.miktar < line.miktar;
  return { text: `Stokta ${quantityOf(card)}${isShort ? ' · YETMİYOR' : ''}`, isShort };
}

/**
 * What the depot doesn't have, a sentence for each product. Two lines of one product need both quantities. What
 * isn't in stock, or whose card isn't known here, can't be checked.
 */
export function stockShortages(
  lines: readonly MaterialLine[],
  cards: Cards,
  forTechnician: boolean,
): string[] {
  const wanted = new Map<StockCardRecord, MaterialLine>();
  for (const line of lines) {
    const card = cardOf(cards, line);
    if (!card || isServiceCard(card)) continue;
    const before = wanted.get(card);
    wanted.set(card, before ? { ...before, miktar: before.miktar + line.miktar } : line);
  }
  return [...wanted].flatMap(([card, line]) => {
    if (line.miktar - card.miktar <= 1e-9) return [];
    const approval = forTechnician && card.onay === 'bekliyor' ? ' (kart muhasebe onayında)' : '';
    return [`• ${line.ad}: istenen ${quantityOf(line)}, stokta ${quantityOf(card)}${approval}`];
  });
}
