import type { ReactNode } from 'react';
import styles from './Note.module.css';

/** A quiet sentence that explains what stands beside it. */
export function Note({ children }: { children: ReactNode }) {
  return <p className={styles.note}>{children}</p>;
}
