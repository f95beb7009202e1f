import { requestDocumentNumber } from '#/data/dataFunctions';
import { nextQuoteNumber } from '#/data/quoteQueries';
import type { DataRepository } from '#/data/repository';

/**
 * A team gets its numbers from the server, which also gives one to quotes that came with 0. A business of one
 * counts on its phone; `known` are numbers that were seen already, should the server be slow.
 */
export async function newQuoteNumber(
  repository: DataRepository,
  known: readonly number[] = [],
): Promise<number> {
  const { business } = repository;
  if (business.isletme) return (await requestDocumentNumber(repository, 'teklif')) ?? 0;
  return nextQuoteNumber(repository, Math.max(business.sonTeklifNo, ...known));
}
