/*
 * Draws two capped lists for a stock import: the cards that are new, and the rows that can't be
 * loaded with the reason for each. Both views give null for an empty list, so no heading stands
 * above nothing. Both draw the first entries up to a shared limit and then say how many more there
 * are.
 */
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { formatLira } from '#/kit/text/money';
import { formatQuantityWithUnit } from '#/kit/text/numbers';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { ListRow } from '#/kit/views/ListRow';
import type { StockCardRecord } from '#/model/stockCard';
import styles from './StockImportPage.module.css';

/**
 * With 42 cards, 30 rows are drawn and the last line says 12 more; with exactly 30 that line is
 * left out.
 */
const mostShown = 30;

export function NewCardsPreview({ cards }: { cards: readonly StockCardRecord[] }) {
  if (cards.length === 0) return null;
  return (
    <div className={styles.preview}>
      {cards.slice(0, mostShown).map((card) => (
        <ListRow key={card.id} title={card.ad} detail={newCardDetail(card)} />
      ))}
      {cards.length > mostShown && <p className={styles.more}>ve {cards.length - mostShown} kart daha</p>}
    </div>
  );
}

/**
 * A price of 0 gives a blank part, so it isn't shown as a price.
 */
const newCardDetail = ({ kod, birim, miktar, alisFiyati, satisFiyati }: StockCardRecord) =>
  joinNonBlankWithDot([
    kod,
    formatQuantityWithUnit(birim, miktar),
    alisFiyati > 0 ? `alış ${formatLira(alisFiyati)}` : '',
    satisFiyati > 0 ? `satış ${formatLira(satisFiyati)}` : '',
  ]);

interface WrongRowsProps {
  rows: readonly { row: number; message: string }[];
}

export function WrongRows({ rows }: WrongRowsProps) {
  if (rows.length === 0) return null;
  return (
    <div>
      <SectionHeading title="Hatalı satırlar (yüklenmez)" />
      {rows.slice(0, mostShown).map(({ row, message }) => (
        <p key={row} className={styles.error}>
          Satır {row}: {message}
        </p>
      ))}
      {rows.length > mostShown && (
        <p className={styles.more}>ve {rows.length - mostShown} hatalı satır daha</p>
      )}
    </div>
  );
}
