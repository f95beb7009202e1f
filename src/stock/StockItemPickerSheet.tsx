import { useMemo } from 'react';
import { useAppState, useBusiness, useCurrentUser } from '#/account/appState';
import { useLive } from '#/data/useLive';
import { SheetFrame } from '#/kit/dialogs/DialogFrame';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { LoadingView } from '#/kit/views/LoadingView';
import { mayUseStockAndSales } from '#/model/rights';
import type { StockCardRecord } from '#/model/stockCard';
import { stockAvailabilityText } from '#/model/stockLevel';
import { brandModelLine, queryThatFinds } from '#/model/stockSearch';
import { StockCardSearch } from '#/stock/StockCardSearch';

interface StockItemPickerSheetProps {
  initialQuery: string;
  close: (card?: StockCardRecord) => void;
}

export function StockItemPickerSheet({ initialQuery, close }: StockItemPickerSheetProps) {
  const cards = useLive(useAppState().activeStockCards);
  const query = useMemo(
    () => initialQuery && cards && queryThatFinds(cards, initialQuery),
    [cards, initialQuery],
  );
  const seesQuantities = mayUseStockAndSales(useCurrentUser(), useBusiness());
  return (
    <SheetFrame title="Stoktaki ürünü seç">
      <div style={{ height: '65vh' }}>
        {query === undefined ? (
          <LoadingView />
        ) : (
          <StockCardSearch
            cards={cards}
            placeholder="Stokta ara (ad ya da barkod)"
            initialQuery={query}
            autoFocus={!query}
            emptyText="Stokta eşleşen ürün yok. Önce ürünü stoğa ekle."
            detailOf={(card) =>
              joinNonBlankWithDot([brandModelLine(card), seesQuantities ? stockAvailabilityText(card) : ''])
            }
            onChosen={close}
          />
        )}
      </div>
    </SheetFrame>
  );
}
