import { useMemo } from 'react';
import { useAppState, useBusiness, useRights } from '#/account/appState';
import { hasAllSales } from '#/account/SharedLists';
import { useQuery } from '#/account/useQuery';
import { showQuotes, watchLatestQuotes, watchQuotesAndSales } from '#/data/quoteQueries';
import { useLive } from '#/data/useLive';
import { withSales } from '#/data/withSales';

/** What the phone has comes at once, to be looked at; `isWhole` tells when it may be added up. */
export function useQuotesAndSales() {
  const { acceptedSales, sentQuotes } = useAppState();
  const hasSales = hasAllSales(useRights(), useBusiness());
  const { value: latest, error, retry } = useQuery(showQuotes);
  // Following thousands of sales a second time took a phone ten seconds.
  const { value: whole } = useQuery(hasSales ? watchLatestQuotes : watchQuotesAndSales);
  const sales = useLive(acceptedSales);
  const sent = useLive(sentQuotes);
  const quotes = useMemo(() => {
    const newest = whole?.records ?? latest;
    return newest && withSales(newest, sales ?? [], sent);
  }, [whole, latest, sales, sent]);
  const isWhole = (whole?.isComplete ?? false) && sales !== undefined && sentQuotes.hasArrived;
  return { quotes, isWhole, error, retry };
}
