import { formatDate } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { Note } from '#/kit/views/Note';
import { chartMargin, priceChartPoints } from '#/stock/priceChartPoints';
import type { QuotePriceEntry } from '#/stock/priceHistory';
import styles from './PriceHistoryChart.module.css';

interface PriceHistoryChartProps {
  /** Earliest first. */
  entries: readonly QuotePriceEntry[];
  height: number;
}

/** How the price that was asked for a product has moved. */
export function PriceHistoryChart({ entries, height }: PriceHistoryChartProps) {
  const [first] = entries;
  if (!first) return <Note>Bu ürün henüz bir teklifte kullanılmadı.</Note>;
  const last = entries.at(-1)!;
  // "30 Aralık" to "26 Aralık" reads as four days backwards.
  const isOneYear = formatDate(first.date, 'y') === formatDate(last.date, 'y');
  const pattern = isOneYear ? 'd MMMM' : 'd MMM y';
  const points = priceChartPoints(entries, height);
  const prices = entries.map((entry) => entry.price);
  const guides = [chartMargin, height / 2, height - chartMargin];
  return (
    <figure className={styles.chart}>
      <svg width="100%" height={height} className={styles.drawing} aria-hidden>
        {guides.map((y) => (
          <line key={y} x1="0" x2="100%" y1={y} y2={y} className={styles.guide} />
        ))}
        {/* Only the line is stretched over the width: dots stay round. */}
        <svg aria-hidden width="100%" height={height} viewBox={`0 0 1 ${height}`} preserveAspectRatio="none">
          <polyline points={points.map(({ x, y }) => `${x},${y}`).join(' ')} className={styles.line} />
        </svg>
        {points.map(({ x, y }, index) => (
          <circle key={index} cx={`${x * 100}%`} cy={y} r="4" className={styles.dot} />
        ))}
      </svg>
      <figcaption className={styles.caption}>
        <span>{formatDate(first.date, pattern)}</span>
        <span>
          en az {formatLira(Math.min(...prices))} · en çok {formatLira(Math.max(...prices))}
        </span>
        <span>{formatDate(last.date, pattern)}</span>
      </figcaption>
    </figure>
  );
}
