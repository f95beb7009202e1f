import { useDeferredValue, useState } from 'react';
import { SearchField } from '#/kit/controls/SearchField';
import { ScrollArea } from '#/kit/pages/ScrollArea';
import { IconNoticeRow } from '#/kit/views/IconNoticeRow';
import { ListRow } from '#/kit/views/ListRow';
import { LoadingView } from '#/kit/views/LoadingView';
import { LongList } from '#/kit/views/LongList';
import type { StockCardRecord } from '#/model/stockCard';
import { matchesStockSearch } from '#/model/stockSearch';
import IconInventory from '~icons/ic/outline-inventory-2';
import styles from './StockCardSearch.module.css';

interface StockCardSearchProps {
  /** Undefined while they load. */
  cards: readonly StockCardRecord[] | undefined;
  placeholder: string;
  initialQuery?: string;
  autoFocus?: boolean;
  /** When nothing matches. */
  emptyText: string;
  /** Under the name. */
  detailOf: (card: StockCardRecord) => string;
  /** What should be noticed before the card is taken, such as "Bitti". */
  markOf?: (card: StockCardRecord) => string | null;
  onChosen: (card: StockCardRecord) => void;
}

/** Thousands of cards, found by name, code or barcode. Fills the height that it is given. */
export function StockCardSearch(search: StockCardSearchProps) {
  const { cards, detailOf, markOf, onChosen } = search;
  const [query, setQuery] = useState(search.initialQuery ?? '');
  // On a slow phone the letters come first, then the list.
  const searched = useDeferredValue(query);
  const found = cards?.filter((card) => matchesStockSearch(card, searched));
  return (
    <div className={styles.search}>
      <SearchField
        label="Stokta ara"
        placeholder={search.placeholder}
        value={query}
        onChanged={setQuery}
        autoFocus={search.autoFocus}
      />
      <div className={styles.list}>
        <ScrollArea>
          {!found && <LoadingView />}
          {found?.length === 0 && <IconNoticeRow icon={IconInventory} message={search.emptyText} />}
          {found && found.length > 0 && (
            <LongList items={found} rowHeight={56}>
              {(card) => {
                const mark = markOf?.(card);
                return (
                  <ListRow
                    title={card.ad}
                    detail={detailOf(card)}
                    trailing={mark && <span className={styles.mark}>{mark}</span>}
                    onTap={() => onChosen(card)}
                  />
                );
              }}
            </LongList>
          )}
        </ScrollArea>
      </div>
    </div>
  );
}
