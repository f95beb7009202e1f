import { useMemo } from 'react';
import { useAppState, useBusiness, useRights } from '#/account/appState';
import { hasAllSales } from '#/account/SharedLists';
import { useQuery } from '#/account/useQuery';
import { showQuotes, watchLatestQuotes, watchQuotesAndSales } from '#/data/quoteQueries';
import { useLive } from '#/data/useLive';
import { withSales } from '#/data/withSales';

/** What the phone has comes at once, to be looked at; `isWhole` tells when it may be added up. */
export function useQuotesAndSales() {
  const { acceptedSales } = useAppState();
  const hasSales = hasAllSales(useRights(), useBusiness());
  const { value: latest, error, retry } = useQuery(showQuotes);
  // Following thousands of sales a second time took a phone ten seconds.
  const { value: whole } = useQuery(hasSales ? watchLatestQuotes : watchQuotesAndSales);
  const sales = useLive(acceptedSales);
  const quotes = useMemo(() => {
    const newest = whole?.records ?? latest;
    return hasSales && newest && sales ? withSales(newest, sales) : newest;
  }, [whole, latest, hasSales, sales]);
  const isWhole = (whole?.isComplete ?? false) && (!hasSales || sales !== undefined);
  return { quotes, isWhole, error, retry };
}
