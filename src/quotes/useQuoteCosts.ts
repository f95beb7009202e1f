import { BehaviorSubject, EMPTY } from 'rxjs';
import { useAppState, useBusiness, useRights } from '#/account/appState';
import { watchQuoteCost } from '#/data/quoteQueries';
import { useLive } from '#/data/useLive';
import { useWatch } from '#/data/useWatch';
import type { CostSummary } from '#/model/costSummary';
import type { QuoteCosts } from '#/model/quoteMaterialCost';
import type { StockCardRecord } from '#/model/stockCard';

/** For `quoteMaterialCost` of many quotes: all that this person may know of costs. */
export function useQuoteCosts(): QuoteCosts {
  const { activeStockCards, quoteCosts } = useAppState();
  return { ...useCostView(), stockCards: useLive(activeStockCards) ?? [], summaries: useLive(quoteCosts) };
}

const noCards = new BehaviorSubject(undefined);

/**
 * `useQuoteCosts` for one quote, whose costs are here long before those of all. Until they are known nobody should take
 * them for nothing and approve a loss.
 */
export function useCostsOfQuote(quoteId: string): QuoteCosts & { areKnown: boolean } {
  const { repository, activeStockCards } = useAppState();
  const view = useCostView();
  const isStored = view.seesCosts && view.business.isletme;
  const { value, error } = useWatch(
    () => (isStored ? watchQuoteCost(repository, quoteId) : EMPTY),
    [repository, quoteId, isStored],
  );
  // A home with quotes to approve doesn't call for all stock: only what has no sum of its own is reckoned from it.
  const isReckoned = isStored && (value === null || error !== undefined);
  const stock = useLive<readonly StockCardRecord[] | undefined>(isReckoned ? activeStockCards : noCards);
  return {
    ...view,
    stockCards: stock ?? [],
    summaries: new Map<string, CostSummary>(value ? [[quoteId, value]] : []),
    areKnown: !isStored || Boolean(value) || stock !== undefined,
  };
}

const useCostView = () => ({
  seesCosts: useRights().seesCosts,
  business: useBusiness(),
});
