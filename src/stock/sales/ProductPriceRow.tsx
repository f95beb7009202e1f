import { memo, useMemo } from 'react';
import { pushScreen } from '#/kit/pages/pageStack';
import { toneColors } from '#/kit/statusTone';
import { formatLira } from '#/kit/text/money';
import { ListRow } from '#/kit/views/ListRow';
import type { QuoteRecord } from '#/model/quote';
import type { StockCardRecord } from '#/model/stockCard';
import { productPage } from '#/stock/pages';
import { priceHistoryFromQuotes } from '#/stock/priceHistory';
import { priceChange, productPricesText } from '#/stock/sales/productPriceTexts';
import styles from './SalesProductsPage.module.css';

interface ProductPriceRowProps {
  card: StockCardRecord;
  /** Those that he has written; undefined while they load. */
  quotes: readonly QuoteRecord[] | undefined;
}

export const ProductPriceRow = memo(function ProductPriceRow({ card, quotes = [] }: ProductPriceRowProps) {
  const prices = useMemo(
    () => priceHistoryFromQuotes(quotes, card.ad, card.id).map((entry) => entry.price),
    [quotes, card],
  );
  const { text, tone } = priceChange(prices);
  return (
    <ListRow
      title={card.ad}
      detail={productPricesText(card)}
      trailing={
        prices.length > 0 && (
          <span className={styles.price}>
            {formatLira(prices.at(-1)!)}
            <small style={{ color: tone && toneColors(tone).color }}>{text}</small>
          </span>
        )
      }
      onTap={() => void pushScreen(productPage, { cardId: card.id, isForQuotes: true })}
    />
  );
});
