import Button from '@mui/material/Button';
import { useState } from 'react';
import { useWaitingSale } from '#/jobs/calendar/useWaitingSale';
import { formatDayMonth } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { ListRow, rowArrow } from '#/kit/views/ListRow';
import { StatusNote } from '#/kit/views/StatusNote';
import { type QuoteRecord, quoteNetTotal, quoteNumberLabel } from '#/model/quote';
import giveStyles from './giveWorkDay.module.css';
import styles from './PlanningSalesCard.module.css';

interface PlanningSalesCardProps {
  sales: readonly QuoteRecord[];
  /** One line until it is tapped: a phone shows the day's jobs then. */
  isFolded: boolean;
}

/** Accepted sales that the team has to find a day for. */
export function PlanningSalesCard({ sales, isFolded }: PlanningSalesCardProps) {
  const [isUnfolded, setUnfolded] = useState(false);
  if (sales.length === 0) return null;
  const title = 'Planlama bekleyen satışlar';
  const count = <StatusNote tone="uyari">{sales.length} iş</StatusNote>;
  if (isFolded && !isUnfolded) {
    return (
      <section className={styles.folded}>
        <ListRow title={title} isShort trailing={count} onTap={() => setUnfolded(true)} />
      </section>
    );
  }
  return (
    <section className={styles.card}>
      <div className={styles.header}>
        <h2 className={styles.title}>{title}</h2>
        {count}
      </div>
      <p className={styles.note}>Müşteri onayladı; iş günü ve usta verilince ekibin gününe düşer.</p>
      {sales.map((quote) => (
        <PlanningSaleRow key={quote.id} quote={quote} />
      ))}
    </section>
  );
}

function PlanningSaleRow({ quote }: { quote: QuoteRecord }) {
  const { mayPlan, open } = useWaitingSale(quote);
  const texts = {
    title: quote.musteriAd || 'Müşteri',
    detail: joinNonBlankWithDot([
      quoteNumberLabel(quote),
      formatLira(quoteNetTotal(quote)),
      `satış ${formatDayMonth(quote.sonucTarihi ?? quote.tarih)}`,
    ]),
  };
  if (!mayPlan) return <ListRow {...texts} isShort trailing={rowArrow} onTap={open} />;
  return (
    <ListRow
      {...texts}
      isShort
      trailing={
        <Button className={giveStyles.give} onClick={open}>
          İş günü ver
        </Button>
      }
    />
  );
}
