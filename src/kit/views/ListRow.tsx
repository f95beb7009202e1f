import type { ReactNode } from 'react';
import IconChevronRight from '~icons/ic/round-chevron-right';
import styles from './ListRow.module.css';

interface ListRowProps {
  /** For a field that points at it. */
  id?: string;
  /** A badge, an avatar or a bare icon. */
  leading?: ReactNode;
  title: ReactNode;
  detail?: ReactNode;
  /** A mark, an amount, or `rowArrow` for what leads to a page. */
  trailing?: ReactNode;
  /** An entry of a menu: its title stands out. */
  isEntry?: boolean;
  /** One line for the title and two below it: for long lists that are glanced over. */
  isShort?: boolean;
  /** What it leads to is shown beside the list. */
  isCurrent?: boolean;
  /** Without it the row only tells. */
  onTap?: () => void;
}

/** Two lines that are tapped as one: in cards, in sheets, among things found. */
export function ListRow(row: ListRowProps) {
  const { id, leading, title, detail, trailing, isEntry, isShort, isCurrent, onTap } = row;
  const content = (
    <>
      {leading}
      <span className={isShort ? `${styles.texts} ${styles.short}` : styles.texts}>
        <span className={isEntry ? styles.entry : styles.title}>{title}</span>
        {detail && <span className={styles.detail}>{detail}</span>}
      </span>
      {trailing}
    </>
  );
  if (!onTap) return <div className={styles.row}>{content}</div>;
  return (
    <button
      id={id}
      type="button"
      className={styles.row}
      aria-current={isCurrent || undefined}
      onClick={onTap}
    >
      {content}
    </button>
  );
}

export const rowArrow = <IconChevronRight width={24} height={24} aria-hidden />;
