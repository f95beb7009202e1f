import { useWaitingSale } from '#/jobs/calendar/useWaitingSale';
import { AlignedRows } from '#/kit/frames/AlignedRows';
import { formatLira } from '#/kit/text/money';
import { ListRow } from '#/kit/views/ListRow';
import { StatusNote } from '#/kit/views/StatusNote';
import { type QuoteRecord, quoteNetTotal, quoteNumberLabel } from '#/model/quote';
import IconEventAvailable from '~icons/ic/outline-event-available';
import giveStyles from './giveWorkDay.module.css';
import styles from './WaitingSales.module.css';

/** Accepted sales without a work day, above the day's appointments. */
export function WaitingSales({ sales }: { sales: readonly QuoteRecord[] }) {
  if (sales.length === 0) return null;
  return (
    <section>
      <WaitingSalesHeader count={sales.length} unit="satış" />
      <AlignedRows>
        {sales.map((quote) => (
          <WaitingSaleRow key={quote.id} quote={quote} />
        ))}
      </AlignedRows>
    </section>
  );
}

function WaitingSalesHeader({ count, unit }: { count: number; unit: string }) {
  return (
    <div className={styles.header}>
      <h2 className={styles.title}>İş günü bekleyen satışlar</h2>
      <StatusNote tone="uyari">
        {count} {unit}
      </StatusNote>
    </div>
  );
}

/** The whole row is the button that its end looks like. */
function WaitingSaleRow({ quote }: { quote: QuoteRecord }) {
  const { mayPlan, customerIsHere, open } = useWaitingSale(quote);
  return (
    <ListRow
      leading={<IconEventAvailable className={styles.icon} aria-hidden />}
      title={quote.musteriAd || 'Müşteri'}
      detail={
        <>
          Satış oldu · iş günü bekliyor ·{' '}
          <span className={styles.together}>
            {quoteNumberLabel(quote)} · {formatLira(quoteNetTotal(quote))}
          </span>
        </>
      }
      trailing={mayPlan && customerIsHere && <span className={giveStyles.give}>İş günü ver</span>}
      isShort
      onTap={open}
    />
  );
}
