import { useMemo } from 'react';
import { EMPTY, switchMap, timer } from 'rxjs';
import { useAppState, useRights } from '#/account/appState';
import { loadQuotesByNumber } from '#/data/quoteQueries';
import { useWatch } from '#/data/useWatch';
import { newestOnce } from '#/kit/text/order';
import { type QuoteRecord, quoteNumberLabel } from '#/model/quote';
import { soughtQuoteNumber } from '#/quotes/search/soughtQuoteNumber';

const typingPause = 400;

/**
 * The page's offers, and with them those whose number was typed: customers call with papers that are older than any
 * list on the phone.
 */
export function useQuotesByNumber(query: string, listed: readonly QuoteRecord[]) {
  const { repository } = useAppState();
  const { usesQuotes } = useRights();
  const sought = soughtQuoteNumber(query);
  const isListed = useMemo(
    () => listed.some((one) => quoteNumberLabel(one) === sought?.label),
    [listed, sought?.label],
  );
  const asked = usesQuotes && sought && !isListed ? sought.no : undefined;
  const { value: found, error } = useWatch(
    () => (asked ? timer(typingPause).pipe(switchMap(() => loadQuotesByNumber(repository, asked))) : EMPTY),
    [repository, asked],
  );
  const quotes = useMemo(() => (found?.length ? newestOnce(found, listed) : listed), [found, listed]);
  const hasFailed = error !== undefined;
  return { quotes, isAsking: asked !== undefined && !found && !hasFailed, hasFailed };
}

/** When the server couldn't be asked. */
export const notOnThisPhone = (query: string) => `“${query}” bu telefonda yok; internet gelince yeniden ara.`;
