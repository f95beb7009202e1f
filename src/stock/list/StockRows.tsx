import { memo, useCallback } from 'react';
import { useAppState, useRights } from '#/account/appState';
import { LongList } from '#/kit/views/LongList';
import type { StockCardRecord } from '#/model/stockCard';
import { showStockInDialog } from '#/stock/goodsIn/showStockInDialog';
import { StockListRow } from '#/stock/list/StockListRow';

interface StockRowsProps {
  cards: readonly StockCardRecord[];
  seesStock: boolean;
}

/** Apart from the search, so that letters don't wait for rows. */
export const StockRows = memo(function StockRows({ cards, seesStock }: StockRowsProps) {
  const { repository } = useAppState();
  const { managesStock, accountsStock, seesPrices } = useRights();
  const enterGoods = useCallback(
    (card: StockCardRecord) => void showStockInDialog(card, repository),
    [repository],
  );
  return (
    <LongList items={cards} rowHeight={76}>
      {(card) => (
        <StockListRow
          card={card}
          seesStock={seesStock}
          seesPrices={seesPrices}
          mayOpen={managesStock || accountsStock}
          onGoodsIn={managesStock ? enterGoods : undefined}
        />
      )}
    </LongList>
  );
});
