/*
 * Draws the searchable stock list with what belongs around it: the filter for low stock, the cards
 * waiting for approval above and the archive below. The search text belongs to the parent, the
 * filter to this component; both narrow the cards in one memoised step. Rights and seesStock
 * decide which of the surrounding parts appear.
 */
import { useDeferredValue, useEffect, useMemo, useState } from 'react';
import { useRights } from '#/account/appState';
import { SearchField } from '#/kit/controls/SearchField';
import { SingleChoice } from '#/kit/controls/SingleChoice';
import { forEachWhileIdle } from '#/kit/forEachWhileIdle';
import { AlignedRows } from '#/kit/frames/AlignedRows';
import type { StockCardRecord } from '#/model/stockCard';
import { needsRestock } from '#/model/stockLevel';
import { stockCardsMatching, stockSearchText } from '#/model/stockSearch';
import { ArchiveEntry } from '#/stock/list/ArchiveEntry';
import { NoStock } from '#/stock/list/NoStock';
import { PendingCardsPanel } from '#/stock/list/PendingCardsPanel';
import { StockRows } from '#/stock/list/StockRows';
import type { StockFigures } from '#/stock/list/stockFigures';

interface StockListProps {
  /** By name. */
  cards: readonly StockCardRecord[];
  /**
   * Comes from the parent and not from the rows shown, so the count in the filter and the pending
   * cards don't shrink while someone searches.
   */
  figures: StockFigures;
  seesStock: boolean;
  query: string;
  onSearch: (query: string) => void;
}

export function StockList({ cards, figures, seesStock, query, onSearch }: StockListProps) {
  const { managesStock, accountsStock } = useRights();
  const [onlyLow, setOnlyLow] = useState(false);
  // On a slow phone the letters come first, then the list.
  const searched = useDeferredValue(query);
  // Depends on the deferred text, not on query: while letters are being typed the old rows stay
  // and the search isn't run for each urgent render.
  const shown = useMemo(() => {
    const found = stockCardsMatching(cards, searched);
    return onlyLow ? found.filter(needsRestock) : found;
  }, [cards, searched, onlyLow]);
  // Goes through the cards with stockSearchText in idle time, again whenever the list changes.
  // What forEachWhileIdle returns becomes the effect's cleanup, so the arrow must keep returning
  // it.
  useEffect(() => forEachWhileIdle(cards, stockSearchText), [cards]);

  // The filter has a single option, so false selects none, and onChosen flips the state instead of
  // taking the key. NoStock gets the length of all cards, not of those shown, to tell an empty
  // stock from a search without results.
  return (
    <>
      <SearchField
        label="Stokta ara"
        placeholder="Ürün adı ya da barkod"
        value={query}
        onChanged={onSearch}
      />
      {seesStock && (
        <SingleChoice
          label="Süzgeç"
          options={[{ key: true, label: `Yalnız azalanlar (${figures.low})` }]}
          value={onlyLow}
          onChosen={() => setOnlyLow(!onlyLow)}
        />
      )}
      {accountsStock && figures.pending.length > 0 && <PendingCardsPanel cards={figures.pending} />}
      {shown.length > 0 ? (
        <AlignedRows>
          <StockRows cards={shown} seesStock={seesStock} />
        </AlignedRows>
      ) : (
        <NoStock isSearched={cards.length > 0} />
      )}
      {(managesStock || accountsStock) && <ArchiveEntry />}
    </>
  );
}
