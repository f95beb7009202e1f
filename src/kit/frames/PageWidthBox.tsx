import type { ReactNode } from 'react';
import styles from './PageWidthBox.module.css';

/** Keeps a page's body readable on a wide screen and clear of the phone's gesture bar. */
export function PageWidthBox({ maxWidth = 720, children }: { maxWidth?: number; children: ReactNode }) {
  return (
    <div className={styles.box} style={{ maxWidth }}>
      {children}
    </div>
  );
}
