import { useMemo } from 'react';
import { useAppState, useBusiness } from '#/account/appState';
import { useLive } from '#/data/useLive';
import { openReceivables, type Receivables } from '#/model/receivables';

/**
 * What customers still owe. Undefined until jobs and sales are both here: of one alone, no sum is right. `forSums`
 * where no sale is opened or changed: a new phone knows these sooner.
 */
export function useReceivables({ forSums = false } = {}): Receivables | undefined {
  const { receivableJobs, acceptedSales, salesToAddUp } = useAppState();
  const { isletme } = useBusiness();
  const jobs = useLive(receivableJobs);
  const sales = useLive(forSums ? salesToAddUp : acceptedSales);
  return useMemo(() => jobs && sales && openReceivables(jobs, sales, isletme), [jobs, sales, isletme]);
}
