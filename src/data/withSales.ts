import { newestOnce } from '#/kit/text/order';
import type { QuoteRecord } from '#/model/quote';

/** With every sale ever made, and open offers: neither a debt nor an offer ends with the 300th quote after it. */
export const withSales = (
  latest: readonly QuoteRecord[],
  sales: readonly QuoteRecord[],
  sent: readonly QuoteRecord[] = [],
): QuoteRecord[] => newestOnce(sent, sales, latest);
