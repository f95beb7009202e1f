import { memo, useDeferredValue, useEffect, useMemo, useState } from 'react';
import { SearchField } from '#/kit/controls/SearchField';
import { forEachWhileIdle } from '#/kit/forEachWhileIdle';
import { ScrollArea } from '#/kit/pages/ScrollArea';
import { IconNoticeRow } from '#/kit/views/IconNoticeRow';
import { ListRow } from '#/kit/views/ListRow';
import { LoadingView } from '#/kit/views/LoadingView';
import { LongList } from '#/kit/views/LongList';
import type { StockCardRecord } from '#/model/stockCard';
import { stockCardsMatching, stockSearchText } from '#/model/stockSearch';
import IconInventory from '~icons/ic/outline-inventory-2';
import styles from './StockCardSearch.module.css';

interface StockCardSearchProps extends Omit<FoundCardsProps, 'found'> {
  /** Undefined while they load. */
  cards: readonly StockCardRecord[] | undefined;
  placeholder: string;
  initialQuery?: string;
  autoFocus?: boolean;
}

/** Thousands of cards, found by name, code or barcode. Fills the height that it is given. */
export function StockCardSearch(search: StockCardSearchProps) {
  const { cards, placeholder, initialQuery = '', autoFocus, ...rows } = search;
  const [query, setQuery] = useState(initialQuery);
  // On a slow phone the letters come first, then the list.
  const searched = useDeferredValue(query);
  const found = useMemo(() => cards && stockCardsMatching(cards, searched), [cards, searched]);
  useEffect(() => forEachWhileIdle(cards ?? [], stockSearchText), [cards]);
  return (
    <div className={styles.search}>
      <SearchField
        label="Stokta ara"
        placeholder={placeholder}
        value={query}
        onChanged={setQuery}
        autoFocus={autoFocus}
      />
      <div className={styles.list}>
        <ScrollArea>{found ? <FoundCards found={found} {...rows} /> : <LoadingView />}</ScrollArea>
      </div>
    </div>
  );
}

interface FoundCardsProps {
  found: readonly StockCardRecord[];
  /** When nothing matches. */
  emptyText: string;
  /** Under the name. */
  detailOf: (card: StockCardRecord) => string;
  /** What should be noticed before the card is taken, such as "Bitti". */
  markOf?: (card: StockCardRecord) => string | null;
  onChosen: (card: StockCardRecord) => void;
}

const FoundCards = memo(function FoundCards({
  found,
  emptyText,
  detailOf,
  markOf,
  onChosen,
}: FoundCardsProps) {
  if (found.length === 0) return <IconNoticeRow icon={IconInventory} message={emptyText} />;
  return (
    <LongList items={found} rowHeight={58}>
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
  );
});
