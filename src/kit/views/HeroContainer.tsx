import type { ReactNode } from 'react';
import styles from './HeroContainer.module.css';

interface HeroContainerProps {
  maxWidth: number;
  topPadding: number;
  bottomPadding: number;
  children: ReactNode;
}

/** The dark band at the top of homes and pages; it reaches under the phone's status bar. */
export function HeroContainer({ maxWidth, topPadding, bottomPadding, children }: HeroContainerProps) {
  return (
    <header
      className={styles.band}
      style={{
        paddingTop: `calc(var(--safe-area-inset-top, env(safe-area-inset-top, 0px)) + ${topPadding}px)`,
        paddingBottom: bottomPadding,
      }}
    >
      <div className={styles.content} style={{ maxWidth }}>
        {children}
      </div>
    </header>
  );
}
