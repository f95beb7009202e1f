import type { ReactNode } from 'react';
import styles from './RowsCard.module.css';

/** Rows that are tapped, up to the edge of a card. With a wide edge they stand in line with a page's texts. */
export function RowsCard({ hasWideEdge, children }: { hasWideEdge?: boolean; children: ReactNode }) {
  return <div className={hasWideEdge ? `${styles.card} ${styles.wideEdge}` : styles.card}>{children}</div>;
}
