import type { ReactNode } from 'react';
import { toUpperTr } from '#/kit/text/turkish';
import styles from './SectionHeading.module.css';

/** The small heading over a group of fields. */
export function SectionHeading({ title, trailing }: { title: string; trailing?: ReactNode }) {
  return (
    <div className={styles.row}>
      <h2 className={styles.title}>{toUpperTr(title)}</h2>
      {trailing}
    </div>
  );
}
