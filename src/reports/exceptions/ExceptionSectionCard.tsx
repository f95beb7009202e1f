/*
 * Draws one section of the digest as a card: a heading with the number of lines, the section's own
 * text if there are none, and otherwise a row for each line. A row with a link shows an arrow and
 * opens its target on a tap, for which it hands over the stock cards from the app's state.
 */
import { useAppState } from '#/account/appState';
import { AlignedRows } from '#/kit/frames/AlignedRows';
import { Card } from '#/kit/frames/Card';
import { formatDayMonthTime } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { ListRow, rowArrow } from '#/kit/views/ListRow';
import { RowAmount } from '#/kit/views/RowAmount';
import { StatusNote } from '#/kit/views/StatusNote';
import type { ExceptionDigestItem, ExceptionDigestSection } from '#/reports/exceptions/buildExceptionDigest';
import { openDigestLink } from '#/reports/exceptions/openDigestLink';
import styles from './ExceptionSectionCard.module.css';

export function ExceptionSectionCard({ section }: { section: ExceptionDigestSection }) {
  // The number of lines also picks the badge's tone, so an empty section shows a 0 in the sonuk
  // tone above its text.
  const { title, emptyText, items } = section;
  return (
    <Card>
      <div className={styles.heading}>
        <h3 className={styles.title}>{title}</h3>
        <StatusNote tone={items.length > 0 ? 'bilgi' : 'sonuk'}>{items.length}</StatusNote>
      </div>
      {items.length === 0 && <p className={styles.nothing}>{emptyText}</p>}
      <AlignedRows>
        {items.map((item, index) => (
          // Two lines may say the same, and the list never changes while it is shown.
          <ItemRow key={index} item={item} />
        ))}
      </AlignedRows>
    </Card>
  );
}

/**
 * Without a link the row gets neither arrow nor tap handler. The amount is compared with
 * undefined, so an amount of 0 is still shown.
 */
function ItemRow({ item: { title, subtitle, amount, date, link } }: { item: ExceptionDigestItem }) {
  const { activeStockCards, passiveStockCards } = useAppState();
  // A function, so the lists are joined on a tap and not for every row on every render. Active
  // cards that have no value yet count as none; passive ones follow the active.
  const cards = () => [...(activeStockCards.value ?? []), ...passiveStockCards.value];
  return (
    <ListRow
      title={title}
      detail={joinNonBlankWithDot([subtitle, formatDayMonthTime(date)])}
      trailing={
        <>
          {amount !== undefined && <RowAmount>{formatLira(amount)}</RowAmount>}
          {link && rowArrow}
        </>
      }
      onTap={link && (() => openDigestLink(link, cards()))}
    />
  );
}
