import type { ReactNode } from 'react';
import styles from './HeroContainer.module.css';

interface HeroContainerProps {
  maxWidth: number;
  /** Sets --top-padding and --bottom-padding, which differ between phone and desk. */
  className?: string;
  children: ReactNode;
}

/** The dark band at the top of homes and pages; it reaches under the phone's status bar. */
export function HeroContainer({ maxWidth, className = '', children }: HeroContainerProps) {
  return (
    <header className={`${styles.band} ${className}`}>
      <div className={styles.content} style={{ maxWidth }}>
        {children}
      </div>
    </header>
  );
}
