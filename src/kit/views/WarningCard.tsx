import type { ReactNode } from 'react';
import styles from './WarningCard.module.css';

/** Holds what needs attention before everything else on the page. */
export function WarningCard({ children }: { children: ReactNode }) {
  return <div className={styles.card}>{children}</div>;
}
