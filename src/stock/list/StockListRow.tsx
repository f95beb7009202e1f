/*
 * Draws one product in the stock list: name, detail and status marks, with a button for goods that
 * come in where the caller offers one. What the user may see of the stock arrives as the remaining
 * props and is passed on whole to the detail text.
 */
import Button from '@mui/material/Button';
import { memo } from 'react';
import { pushScreen } from '#/kit/pages/pageStack';
import { ListRow } from '#/kit/views/ListRow';
import { StatusNote } from '#/kit/views/StatusNote';
import type { StockCardRecord } from '#/model/stockCard';
import { isStockCardPending } from '#/model/stockLevel';
import { type SeenOfStock, stockRowDetail } from '#/stock/list/stockRowTexts';
import { productPage } from '#/stock/pages';
import { stockLevelMark } from '#/stock/stockMark';
import styles from './StockListRow.module.css';

interface StockListRowProps extends SeenOfStock {
  card: StockCardRecord;
  mayOpen: boolean;
  /** Books goods into the depot. */
  onGoodsIn?: ((card: StockCardRecord) => void) | undefined;
}

/**
 * memo compares props shallowly, so a row is skipped only while card and onGoodsIn stay the same
 * objects; a handler created anew on each render would redraw every row.
 */
export const StockListRow = memo(function StockListRow({
  card,
  mayOpen,
  onGoodsIn,
  ...seen
}: StockListRowProps) {
  // The level mark would give the stock away, so it needs seesStock; the approval mark doesn't.
  const level = seen.seesStock ? stockLevelMark(card) : null;
  const marks = (
    <span className={styles.marks}>
      {isStockCardPending(card) && <StatusNote tone="bilgi">Onay bekliyor</StatusNote>}
      {level && <StatusNote tone={level.tone}>{level.text}</StatusNote>}
    </span>
  );
  // The button stands beside the ListRow, not inside it, so a click on it doesn't also open the
  // product. Services get none, as they have no stock to add to.
  return (
    <div className={styles.row}>
      <ListRow
        title={card.ad}
        detail={stockRowDetail(card, seen)}
        trailing={marks}
        onTap={mayOpen ? () => void pushScreen(productPage, { cardId: card.id }) : undefined}
      />
      {onGoodsIn && card.kartTuru !== 'hizmet' && (
        <Button className={styles.goodsIn} aria-label={`${card.ad} girişi`} onClick={() => onGoodsIn(card)}>
          + Giriş
        </Button>
      )}
    </div>
  );
});
