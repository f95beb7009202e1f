import { EMPTY } from 'rxjs';
import { useAppState, useBusiness, useRights } from '#/account/appState';
import { watchQuoteCost } from '#/data/quoteQueries';
import { useLive } from '#/data/useLive';
import { useWatch } from '#/data/useWatch';
import type { CostSummary } from '#/model/costSummary';
import type { QuoteCosts } from '#/model/quoteMaterialCost';

/** For `quoteMaterialCost` of many quotes: all that this person may know of costs. */
export function useQuoteCosts(): QuoteCosts {
  return { ...useStockCosts(), summaries: useLive(useAppState().quoteCosts) };
}

/** The same for one quote, whose costs are here long before those of all. */
export function useCostsOfQuote(quoteId: string): QuoteCosts {
  const { repository } = useAppState();
  const costs = useStockCosts();
  const isStored = costs.seesCosts && costs.isBusinessAccount;
  const { value } = useWatch(
    () => (isStored ? watchQuoteCost(repository, quoteId) : EMPTY),
    [repository, quoteId, isStored],
  );
  return { ...costs, summaries: new Map<string, CostSummary>(value ? [[quoteId, value]] : []) };
}

const useStockCosts = () => ({
  seesCosts: useRights().seesCosts,
  isBusinessAccount: useBusiness().isletme,
  stockCards: useLive(useAppState().activeStockCards) ?? [],
});
