import type { ReactNode } from 'react';
import styles from './DialogColumn.module.css';

/** A dialog's fields and texts, one below the other. */
export const DialogColumn = ({ children }: { children: ReactNode }) => (
  <div className={styles.column}>{children}</div>
);
