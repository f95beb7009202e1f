import type { QuoteRecord } from '#/model/quote';
import { higherPriceToday, type SalePrices } from '#/model/quoteApproval';

/** Before an offer holds for longer: which of its goods sell for more today. "" when none does. */
export function risenPricesText(
  { malzemeler }: Pick<QuoteRecord, 'malzemeler'>,
  stockCards: SalePrices,
): string {
  const risen = malzemeler.filter((line) => higherPriceToday(line, stockCards) > 0);
  const names = [...new Set(risen.map(({ ad }) => ad))];
  if (names.length === 0) return '';
  const told = names.length > 3 ? `${names.slice(0, 3).join(', ')}, …` : `${names.join(', ')}.`;
  return `Güncel fiyatı daha yüksek: ${told} `;
}
