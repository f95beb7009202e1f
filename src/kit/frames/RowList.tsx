import type { ReactNode } from 'react';
import styles from './RowList.module.css';

/** A card of rows with a line between them. Each is an `li`, mostly around a `ListRow`. */
export function RowList({ children }: { children: ReactNode }) {
  return <ul className={styles.list}>{children}</ul>;
}
