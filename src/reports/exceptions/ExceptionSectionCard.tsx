import { useAppState } from '#/account/appState';
import { Card } from '#/kit/frames/Card';
import { formatDayMonthTime } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { StatusNote } from '#/kit/views/StatusNote';
import type { ExceptionDigestItem, ExceptionDigestSection } from '#/reports/exceptions/buildExceptionDigest';
import { openDigestLink } from '#/reports/exceptions/openDigestLink';
import IconChevron from '~icons/ic/round-chevron-right';
import styles from './ExceptionSectionCard.module.css';

export function ExceptionSectionCard({ section }: { section: ExceptionDigestSection }) {
  const { title, emptyText, items } = section;
  return (
    <Card>
      <div className={styles.heading}>
        <h3 className={styles.title}>{title}</h3>
        <StatusNote tone={items.length > 0 ? 'bilgi' : 'sonuk'}>{items.length}</StatusNote>
      </div>
      {items.length === 0 && <p className={styles.nothing}>{emptyText}</p>}
      {items.map((item, index) => (
        // Two lines may say the same, and the list never changes while it is shown.
        <ItemRow key={index} item={item} />
      ))}
    </Card>
  );
}

function ItemRow({ item: { title, subtitle, amount, date, link } }: { item: ExceptionDigestItem }) {
  const { activeStockCards, passiveStockCards } = useAppState();
  const content = (
    <>
      <span className={styles.texts}>
        <b>{title}</b>
        <small>{joinNonBlankWithDot([subtitle, formatDayMonthTime(date)])}</small>
      </span>
      {amount !== undefined && <b className={styles.amount}>{formatLira(amount)}</b>}
      {link && <IconChevron className={styles.chevron} aria-hidden />}
    </>
  );
  if (!link) return <div className={styles.row}>{content}</div>;
  const open = () => openDigestLink(link, [...(activeStockCards.value ?? []), ...passiveStockCards.value]);
  return (
    <button type="button" className={styles.row} onClick={open}>
      {content}
    </button>
  );
}
