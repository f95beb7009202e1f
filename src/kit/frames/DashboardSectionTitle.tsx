import type { ReactNode } from 'react';
import styles from './DashboardSectionTitle.module.css';

interface DashboardSectionTitleProps {
  title: string;
  count?: string;
  /** The count asks for attention. */
  highlight?: boolean;
  trailing?: ReactNode;
}

/** The title over a block of a dashboard, with how many things the block holds. */
export function DashboardSectionTitle({ title, count, highlight, trailing }: DashboardSectionTitleProps) {
  return (
    <div className={styles.row}>
      <div className={styles.texts}>
        <h2 className={styles.title}>{title}</h2>
        {count !== undefined && (
          <span className={highlight ? styles.highlighted : styles.count}>{count}</span>
        )}
      </div>
      {trailing}
    </div>
  );
}
