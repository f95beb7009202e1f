import { byId } from '#/data/streams';
import { compareByDateDescending } from '#/kit/text/order';
import type { QuoteRecord } from '#/model/quote';

/** With every sale ever made, and open offers: neither a debt nor an offer ends with the 300th quote after it. */
export const withSales = (
  latest: readonly QuoteRecord[],
  sales: readonly QuoteRecord[],
  sent: readonly QuoteRecord[] = [],
): QuoteRecord[] => [...byId([...sent, ...sales, ...latest]).values()].sort(compareByDateDescending);
