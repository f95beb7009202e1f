import type { ReactNode } from 'react';
import styles from './AlignedRows.module.css';

/** Rows whose words stand in line with what surrounds them: only the ground of a pressed one reaches further. */
export function AlignedRows({ children }: { children: ReactNode }) {
  return <div className={styles.rows}>{children}</div>;
}
