import { memo, useMemo } from 'react';
import { pushScreen } from '#/kit/pages/pageStack';
import { toneColors } from '#/kit/statusTone';
import { formatLira } from '#/kit/text/money';
import { ListRow } from '#/kit/views/ListRow';
import { RowAmount } from '#/kit/views/RowAmount';
import type { QuoteRecord } from '#/model/quote';
import type { StockCardRecord } from '#/model/stockCard';
import { productPage } from '#/stock/pages';
import { priceHistoryFromQuotes } from '#/stock/priceHistory';
import { priceChange, productPricesText } from '#/stock/sales/productPriceTexts';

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
          <RowAmount detail={<span style={{ color: tone && toneColors(tone).color }}>{text}</span>}>
            {formatLira(prices.at(-1)!)}
          </RowAmount>
        )
      }
      onTap={() => void pushScreen(productPage, { cardId: card.id, isForQuotes: true })}
    />
  );
});
