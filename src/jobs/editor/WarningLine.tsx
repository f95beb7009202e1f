import type { ReactNode } from 'react';
import type { Icon } from '#/kit/views/icon';
import styles from './sections.module.css';

export function WarningLine({ icon: Picture, children }: { icon: Icon; children: ReactNode }) {
  return (
    <p className={styles.warning}>
      <Picture aria-hidden />
      {children}
    </p>
  );
}
