import { AlignedRows } from '#/kit/frames/AlignedRows';
import { Card } from '#/kit/frames/Card';
import { pushScreen } from '#/kit/pages/pageStack';
import { ListRow, rowArrow } from '#/kit/views/ListRow';
import type { StockCardRecord } from '#/model/stockCard';
import { pendingCardDetail } from '#/stock/list/stockRowTexts';
import { productPage } from '#/stock/pages';
import styles from './StockList.module.css';

/** For whoever writes the prices. */
export const PendingCardsPanel = ({ cards }: { cards: readonly StockCardRecord[] }) => (
  <Card title={`Fiyat ve onay bekleyen kartlar (${cards.length})`}>
    <small className={styles.help}>
      Depo ya da teklif açtı. Alış ve satış fiyatını yazıp onayla; stokta olmayan ürün gelince depo mal
      kabulünde girer.
    </small>
    <AlignedRows>
      {cards.map((card) => (
        <ListRow
          key={card.id}
          title={card.ad}
          detail={pendingCardDetail(card)}
          trailing={rowArrow}
          onTap={() => void pushScreen(productPage, { cardId: card.id })}
        />
      ))}
    </AlignedRows>
  </Card>
);
