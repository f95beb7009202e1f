import Button from '@mui/material/Button';
import { useWaitingSale } from '#/jobs/calendar/useWaitingSale';
import { formatDayMonth } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { ListRow, rowArrow } from '#/kit/views/ListRow';
import { StatusNote } from '#/kit/views/StatusNote';
import { type QuoteRecord, quoteNetTotal, quoteNumberLabel } from '#/model/quote';
import giveStyles from './giveWorkDay.module.css';
import styles from './PlanningSalesCard.module.css';

/** Accepted sales that the team has to find a day for. */
export function PlanningSalesCard({ sales }: { sales: readonly QuoteRecord[] }) {
  if (sales.length === 0) return null;
  return (
    <section className={styles.card}>
      <div className={styles.header}>
        <h2 className={styles.title}>Planlama bekleyen satışlar</h2>
        <StatusNote tone="uyari">{sales.length} iş</StatusNote>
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
