import { byId } from '#/data/streams';
import { compareByDateDescending } from '#/kit/text/order';
import type { QuoteRecord } from '#/model/quote';

/** With every sale ever made: a debt doesn't end with the 300th quote after it. */
export const withSales = (latest: readonly QuoteRecord[], sales: readonly QuoteRecord[]): QuoteRecord[] =>
  [...byId([...sales, ...latest]).values()].sort(compareByDateDescending);
