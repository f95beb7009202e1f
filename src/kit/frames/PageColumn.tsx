import type { ReactNode, Ref } from 'react';
import styles from './PageColumn.module.css';

interface PageColumnProps {
  gap?: number;
  ref?: Ref<HTMLDivElement>;
  children: ReactNode;
}

/** What stands on a page, one below the other, clear of its edges. */
export function PageColumn({ gap, ref, children }: PageColumnProps) {
  return (
    <div ref={ref} className={styles.column} style={{ gap }}>
      {children}
    </div>
  );
}
