import type { ReactNode } from 'react';
import IconExpand from '~icons/ic/round-expand-more';
import styles from './FoldOut.module.css';

interface FoldOutProps {
  title: ReactNode;
  startsOpen?: boolean;
  className?: string | undefined;
  children: ReactNode;
}

/** What few people need stands folded away below its title. */
export function FoldOut({ title, startsOpen, className, children }: FoldOutProps) {
  return (
    <details className={className} open={startsOpen}>
      <summary className={styles.summary}>
        {title}
        <IconExpand className={styles.arrow} aria-hidden />
      </summary>
      {children}
    </details>
  );
}
