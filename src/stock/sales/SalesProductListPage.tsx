import { useDeferredValue, useMemo, useState } from 'react';
import { useAppState, useBusiness } from '#/account/appState';
import { useQuery } from '#/account/useQuery';
import { watchQuotes } from '#/data/quoteQueries';
import { useLive } from '#/data/useLive';
import { SearchField } from '#/kit/controls/SearchField';
import { PageScaffold } from '#/kit/frames/PageScaffold';
import { pushScreen } from '#/kit/pages/pageStack';
import { compareByNamePlain } from '#/kit/text/order';
import { EmptyState } from '#/kit/views/EmptyState';
import { LoadingView } from '#/kit/views/LoadingView';
import { LongList } from '#/kit/views/LongList';
import { stockCardsMatching } from '#/model/stockSearch';
import { businessDisplayName } from '#/model/user';
import { ArchiveEntry } from '#/stock/list/ArchiveEntry';
import { productPage } from '#/stock/pages';
import { ProductPriceRow } from '#/stock/sales/ProductPriceRow';
import IconSell from '~icons/ic/outline-sell';
import IconAdd from '~icons/ic/round-add';
import styles from './SalesProductListPage.module.css';

/** "Ürünler": what a salesperson on his own sells, with the prices of his quotes. */
export function SalesProductListPage() {
  const { activeStockCards } = useAppState();
  const business = useBusiness();
  const cards = useLive(activeStockCards);
  const { value: quotes } = useQuery(watchQuotes);
  const [query, setQuery] = useState('');
  const searched = useDeferredValue(query);
  const found = useMemo(
    () => cards && [...stockCardsMatching(cards, searched)].sort(compareByNamePlain),
    [cards, searched],
  );
  return (
    <PageScaffold
      eyebrow={businessDisplayName(business)}
      title="Ürünler"
      subtitle={
        cards && (cards.length > 0 ? `${cards.length} ürün` : 'Sattığın ürünler teklifte hazır gelir')
      }
      action={{
        label: 'Ürün ekle',
        icon: IconAdd,
        onPressed: () => void pushScreen(productPage, { isForQuotes: true }),
      }}
    >
      <SearchField label="Ürün ara" placeholder="Ürün ara" value={query} onChanged={setQuery} />
      {!found && <LoadingView />}
      {found && found.length > 0 && (
        <div className={styles.rows}>
          <LongList items={found} rowHeight={64}>
            {(card) => <ProductPriceRow card={card} quotes={quotes} />}
          </LongList>
        </div>
      )}
      {found?.length === 0 && (
        <EmptyState
          icon={IconSell}
          title={cards?.length === 0 ? 'Henüz ürün yok' : undefined}
          message={
            cards?.length === 0
              ? 'Sattığın ürünleri alış ve satış fiyatıyla ekle; teklifte hazır gelir.'
              : 'Aramana uyan ürün yok.'
          }
        />
      )}
      <ArchiveEntry />
    </PageScaffold>
  );
}
