/*
 * Shows the active stock cards in a search with their availability as the detail, and opens the
 * product page of the one chosen.
 */
import { useAppState } from '#/account/appState';
import { useLive } from '#/data/useLive';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { TopBar } from '#/kit/frames/TopBar';
import { pushScreen } from '#/kit/pages/pageStack';
import { stockAvailabilityText } from '#/model/stockLevel';
import { productPage } from '#/stock/pages';
import { StockCardSearch } from '#/stock/StockCardSearch';

export function StockListPage() {
  // A live list, so cards that are added or archived meanwhile change the search without reopening
  // the page.
  const cards = useLive(useAppState().activeStockCards);
  return (
    <>
      <TopBar title="Stok" />
      <PageWidthBox>
        <StockCardSearch
          cards={cards}
          placeholder="Ürün adı ya da barkod"
          emptyText="Aramana uyan ürün yok."
          detailOf={stockAvailabilityText}
          onChosen={({ id }) => pushScreen(productPage, { cardId: id })}
        />
      </PageWidthBox>
    </>
  );
}
