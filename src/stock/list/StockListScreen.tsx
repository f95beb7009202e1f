import Button from '@mui/material/Button';
import { useMemo, useState } from 'react';
import { useAppState, useBusiness, useCurrentUser, useRights } from '#/account/appState';
import { useLive } from '#/data/useLive';
import { MoreActionsMenu } from '#/kit/controls/MoreActionsMenu';
import { FloatingAction } from '#/kit/frames/FloatingAction';
import { PageHeroHeader } from '#/kit/frames/PageHeroHeader';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { TopBar } from '#/kit/frames/TopBar';
import { pushScreen } from '#/kit/pages/pageStack';
import { usePage } from '#/kit/pages/usePage';
import { formatLira } from '#/kit/text/money';
import { useIsWideLayout } from '#/kit/useIsWideLayout';
import { LoadingView } from '#/kit/views/LoadingView';
import { type StatTile, StatTileRow } from '#/kit/views/StatTileRow';
import { mayUseStockAndSales } from '#/model/rights';
import { businessDisplayName } from '#/model/user';
import { StockList } from '#/stock/list/StockList';
import { scanStockBarcode } from '#/stock/list/scanStockBarcode';
import { type StockFigures, stockFigures } from '#/stock/list/stockFigures';
import { useStockActions } from '#/stock/list/useStockActions';
import { productPage } from '#/stock/pages';
import { firstWarehouseView, WarehouseOverview } from '#/stock/table/WarehouseOverview';
import IconAdd from '~icons/ic/round-add';
import IconScanner from '~icons/ic/round-qr-code-scanner';
import styles from './StockList.module.css';

/** "Stok": what lies in the depot. */
export function StockListScreen() {
  const { repository, activeStockCards } = useAppState();
  const business = useBusiness();
  const person = useCurrentUser();
  const { managesStock, accountsStock, seesCosts } = useRights();
  const { canLeave, isOpen } = usePage();
  const isWide = useIsWideLayout();
  const isHome = !isWide && !canLeave;
  const cards = useLive(activeStockCards);
  const figures = useMemo(() => cards && stockFigures(cards, business.isletme), [cards, business.isletme]);
  const [query, setQuery] = useState('');
  const [view, setView] = useState(firstWarehouseView);
  const actions = useStockActions();
  const seesStock = mayUseStockAndSales(person, business);

  if (isWide && cards && figures && cards.length > 0) {
    return (
      <>
        <TopBar title="Stok" pageWidth="100%" />
        <WarehouseOverview
          cards={cards}
          figures={figures}
          seesStock={seesStock}
          query={query}
          onSearch={setQuery}
          view={view}
          onViewChanged={setView}
          actions={actions}
        />
      </>
    );
  }

  const scan = (
    <Button
      color="inherit"
      variant={isHome ? 'outlined' : 'text'}
      startIcon={<IconScanner />}
      onClick={() => scanStockBarcode({ cards: cards ?? [], repository, isOpen, onSearch: setQuery })}
    >
      {isHome ? 'Barkod okut' : 'Barkod'}
    </Button>
  );
  return (
    <>
      {isHome ? (
        <PageHeroHeader
          eyebrow={businessDisplayName(business)}
          title="Stok"
          subtitle={figures && stockSubtitle(figures, seesStock)}
          actions={
            <>
              {actions.map(({ label, onSelected }) => (
                <Button key={label} variant="outlined" onClick={onSelected}>
                  {label}
                </Button>
              ))}
              {scan}
            </>
          }
          maxWidth={720}
        />
      ) : (
        <TopBar
          title="Stok"
          // At a desk comes a table that fills the screen.
          pageWidth={isWide && !cards ? '100%' : undefined}
          actions={
            <>
              {scan}
              <MoreActionsMenu tooltip="Stok işlemleri" actions={actions} onDarkBackground />
            </>
          }
        />
      )}
      {(managesStock || accountsStock) && (
        <FloatingAction icon={IconAdd} label="Ürün ekle" onPressed={() => void pushScreen(productPage, {})} />
      )}
      <PageWidthBox>
        <div className={styles.list}>
          {figures && !isHome && <StatTileRow tiles={stockTiles(figures, { seesCosts, seesStock })} />}
          {cards && figures ? (
            <StockList
              cards={cards}
              figures={figures}
              seesStock={seesStock}
              query={query}
              onSearch={setQuery}
            />
          ) : (
            <LoadingView />
          )}
        </div>
      </PageWidthBox>
    </>
  );
}

const stockSubtitle = ({ count, low }: StockFigures, seesStock: boolean) =>
  seesStock && low > 0 ? `${count} çeşit · ${low} kalem azaldı` : `${count} çeşit`;

function stockTiles(
  { count, value, low }: StockFigures,
  { seesCosts, seesStock }: { seesCosts: boolean; seesStock: boolean },
): StatTile[] {
  const tiles: StatTile[] = [{ value: String(count), label: 'Çeşit' }];
  if (seesCosts) tiles.push({ value: formatLira(value), label: 'Depo değeri' });
  if (seesStock) tiles.push({ value: String(low), label: 'Azalan', tone: low > 0 ? 'uyari' : undefined });
  return tiles;
}
