import type { ReactNode } from 'react';
import styles from './SettingsCard.module.css';

/** A group of settings that are changed right here, without a page of their own. */
export function SettingsCard({ title, children }: { title: string; children: ReactNode }) {
  return (
    <section className={styles.card}>
      <h2 className={styles.title}>{title}</h2>
      {children}
    </section>
  );
}
