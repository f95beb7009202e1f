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

/**
 * The same for one quote, whose costs are here long before those of all. Until they are known nobody should take them
 * for nothing and approve a loss.
 */
export function useCostsOfQuote(quoteId: string): QuoteCosts & { areKnown: boolean } {
  const { repository, activeStockCards } = useAppState();
  const stock = useLive(activeStockCards);
  const costs = useStockCosts();
  const isStored = costs.seesCosts && costs.isBusinessAccount;
  const { value, error } = useWatch(
    () => (isStored ? watchQuoteCost(repository, quoteId) : EMPTY),
    [repository, quoteId, isStored],
  );
  return {
    ...costs,
    summaries: new Map<string, CostSummary>(value ? [[quoteId, value]] : []),
    areKnown: !isStored || Boolean(value ?? error) || (value === null && stock !== undefined),
  };
}

const useStockCosts = () => ({
  seesCosts: useRights().seesCosts,
  isBusinessAccount: useBusiness().isletme,
  stockCards: useLive(useAppState().activeStockCards) ?? [],
});
