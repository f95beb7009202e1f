import type { ReactNode } from 'react';
import type { Icon } from '#/kit/views/icon';
import styles from './IconLine.module.css';

/** A fact, told apart by its sign. */
export function IconLine({ icon: Picture, children }: { icon: Icon; children: ReactNode }) {
  return (
    <p className={styles.line}>
      <Picture className={styles.icon} aria-hidden />
      <span className={styles.text}>{children}</span>
    </p>
  );
}
