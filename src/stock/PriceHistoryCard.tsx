import { useQuery } from '#/account/useQuery';
import { watchQuotes } from '#/data/quoteQueries';
import { Card } from '#/kit/frames/Card';
import { formatDateLong } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import type { StockCardRecord } from '#/model/stockCard';
import { PriceHistoryChart } from '#/stock/PriceHistoryChart';
import { priceHistoryFromQuotes, priceHistorySummary } from '#/stock/priceHistory';
import styles from './PriceHistoryCard.module.css';

/** What a salesperson has asked for one of his products before. */
export function PriceHistoryCard({ card }: { card: Pick<StockCardRecord, 'id' | 'ad'> }) {
  const { value: quotes = [] } = useQuery(watchQuotes);
  const entries = priceHistoryFromQuotes(quotes, card.ad, card.id);
  const summary = priceHistorySummary(entries);
  return (
    <Card title="Fiyat geçmişi (verdiğin tekliflerden)">
      {summary && <p className={styles.summary}>{summary}</p>}
      <div className={styles.chart}>
        <PriceHistoryChart entries={entries} height={140} />
      </div>
      <ul className={styles.entries}>
        {entries
          .slice(-8)
          .reverse()
          .map(({ price, customerName, date, quoteNumber }, index) => (
            <li key={index}>
              {formatLira(price)} · {customerName}
              <small>
                {formatDateLong(date)} · {quoteNumber}
              </small>
            </li>
          ))}
      </ul>
    </Card>
  );
}
