import { useAppState, useBusiness, useRights } from '#/account/appState';
import { useLive } from '#/data/useLive';
import type { QuoteCosts } from '#/model/quoteMaterialCost';

/** For `quoteMaterialCost`: all that this person may know of costs. */
export function useQuoteCosts(): QuoteCosts {
  const session = useAppState();
  return {
    seesCosts: useRights().seesCosts,
    isBusinessAccount: useBusiness().isletme,
    stockCards: useLive(session.activeStockCards) ?? [],
    summaries: useLive(session.quoteCosts),
  };
}
