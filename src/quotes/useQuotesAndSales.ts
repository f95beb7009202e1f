import { useAppState } from '#/account/appState';
import { watchQuotes, watchQuotesAndSales } from '#/data/quoteQueries';
import { useWatch } from '#/data/useWatch';

/** What the phone has comes at once, to be looked at; `isWhole` tells when it may be added up. */
export function useQuotesAndSales() {
  const { repository } = useAppState();
  const { value: latest, error, retry } = useWatch(() => watchQuotes(repository), [repository]);
  const { value: whole } = useWatch(() => watchQuotesAndSales(repository), [repository]);
  return { quotes: whole?.records ?? latest, isWhole: whole?.isComplete ?? false, error, retry };
}
