import type { ReactNode } from 'react';
import styles from './PageColumn.module.css';

/** What stands on a page, one below the other, clear of its edges. */
export function PageColumn({ gap, children }: { gap?: number; children: ReactNode }) {
  return (
    <div className={styles.column} style={{ gap }}>
      {children}
    </div>
  );
}
