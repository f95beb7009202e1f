import { useDeferredValue, useMemo, useState } from 'react';
import { useAppState, useBusiness } from '#/account/appState';
import { useLive } from '#/data/useLive';
import { SearchField } from '#/kit/controls/SearchField';
import { SingleChoice } from '#/kit/controls/SingleChoice';
import { RowsCard } from '#/kit/frames/RowsCard';
import { useNow } from '#/kit/useNow';
import { IconNoticeRow } from '#/kit/views/IconNoticeRow';
import { LoadingView } from '#/kit/views/LoadingView';
import { LongList } from '#/kit/views/LongList';
import { StatTileRow } from '#/kit/views/StatTileRow';
import type { QuoteRecord } from '#/model/quote';
import { missingCostText } from '#/model/quoteMaterialCost';
import { ApprovalQuoteRow } from '#/quotes/list/ApprovalQuoteRow';
import { QuoteListTile } from '#/quotes/list/QuoteListTile';
import { acceptedFigures } from '#/quotes/list/quoteListFigures';
import {
  offeredFilters,
  pendingApprovalQuotes,
  quoteMatchesListFilter,
  quoteMatchesSearch,
  usableFilter,
} from '#/quotes/list/quoteListFilter';
import { showsRemainingBalance } from '#/quotes/page/quotePageTexts';
import { notOnThisPhone, useQuotesByNumber } from '#/quotes/search/useQuotesByNumber';
import { useQuoteCosts } from '#/quotes/useQuoteCosts';
import IconNothing from '~icons/ic/round-filter-list-off';
import styles from './QuoteList.module.css';

interface QuoteListProps {
  quotes: readonly QuoteRecord[];
  /** False while some may still be on their way: nothing is added up yet. */
  isWhole: boolean;
  chosenFilter: string | undefined;
  onFilterChosen: (filter: string) => void;
}

export function QuoteList({ quotes, isWhole, chosenFilter, onFilterChosen }: QuoteListProps) {
  const business = useBusiness();
  const waiting = useLive(useAppState().quotesAwaitingApproval);
  const costs = useQuoteCosts();
  const now = useNow();
  const [typed, setTyped] = useState('');
  const query = useDeferredValue(typed.trim());
  const numbered = useQuotesByNumber(query, quotes);
  const filters = offeredFilters(business);
  const filter = usableFilter(chosenFilter, business);

  const shown = useMemo(() => {
    // A search looks through everything, whatever was being looked at.
    if (query) return numbered.quotes.filter((quote) => quoteMatchesSearch(quote, query));
    return filter === 'onay'
      ? pendingApprovalQuotes(quotes, waiting)
      : quotes.filter((quote) => quoteMatchesListFilter(quote, filter, now));
  }, [quotes, numbered.quotes, waiting, query, filter, now]);
  const isUnknown = shown.length === 0 && numbered.hasFailed;
  const isLoading = shown.length === 0 && !isUnknown && (!isWhole || numbered.isAsking);
  const { tiles, missingCosts } = acceptedFigures(quotes, costs, showsRemainingBalance(business), isWhole);

  return (
    <div className={styles.body}>
      {tiles.length > 0 && (
        <div className={styles.figures}>
          <StatTileRow tiles={tiles} />
        </div>
      )}
      {missingCosts > 0 && <p className={styles.hint}>{missingCostText(missingCosts)}</p>}
      <search>
        <SearchField
          label="Teklif ara"
          placeholder="Müşteri, iş ya da teklif no ara"
          value={typed}
          onChanged={setTyped}
        />
      </search>
      {query ? (
        <p className={styles.hint} role="status">
          {!isLoading && !isUnknown && `${shown.length} sonuç`}
        </p>
      ) : (
        <div className={styles.filters}>
          <SingleChoice label="Göster" options={filters} value={filter} onChosen={onFilterChosen} />
        </div>
      )}
      {isLoading ? (
        <LoadingView />
      ) : isUnknown ? (
        <IconNoticeRow icon={IconNothing} message={notOnThisPhone(query)} />
      ) : shown.length === 0 ? (
        <IconNoticeRow icon={IconNothing} message={query ? 'Eşleşen teklif yok.' : 'Bu grupta teklif yok.'} />
      ) : (
        <RowsCard>
          <LongList key={query ? 'arama' : filter} items={shown} rowHeight={filter === 'onay' ? 124 : 72}>
            {(quote) => (
              <div className={styles.row}>
                {filter === 'onay' && !query ? (
                  <ApprovalQuoteRow quote={quote} now={now} />
                ) : (
                  <QuoteListTile quote={quote} now={now} />
                )}
              </div>
            )}
          </LongList>
        </RowsCard>
      )}
    </div>
  );
}
