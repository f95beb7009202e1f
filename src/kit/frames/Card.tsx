import type { ReactNode } from 'react';
import styles from './Card.module.css';

/** Things that belong together, on a ground of their own. */
export function Card({ title, children }: { title?: string; children: ReactNode }) {
  return (
    <section className={styles.card}>
      {title && <h2 className={styles.title}>{title}</h2>}
      {children}
    </section>
  );
}
