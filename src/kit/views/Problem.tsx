import type { ReactNode } from 'react';
import styles from './Problem.module.css';

/** What keeps a form from being sent; nothing as long as nothing does. */
export function Problem({ children }: { children: ReactNode }) {
  if (!children) return null;
  return (
    <p className={styles.problem} role="alert">
      {children}
    </p>
  );
}
