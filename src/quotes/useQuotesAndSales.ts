import { useQuery } from '#/account/useQuery';
import { watchQuotes, watchQuotesAndSales } from '#/data/quoteQueries';

/** What the phone has comes at once, to be looked at; `isWhole` tells when it may be added up. */
export function useQuotesAndSales() {
  const { value: latest, error, retry } = useQuery(watchQuotes);
  const { value: whole } = useQuery(watchQuotesAndSales);
  return { quotes: whole?.records ?? latest, isWhole: whole?.isComplete ?? false, error, retry };
}
