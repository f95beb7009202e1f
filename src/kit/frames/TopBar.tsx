import type { CSSProperties, ReactNode } from 'react';
import { BackButton } from '#/kit/frames/BackButton';
import { usePage } from '#/kit/pages/usePage';
import styles from './TopBar.module.css';

interface TopBarProps {
  title: string;
  actions?: ReactNode;
  /** While something runs that mustn't be left. */
  isHeld?: boolean;
  /** Of a page without `PageWidthBox`, or before that is there. Most are 720 wide; "100%" fills the screen. */
  pageWidth?: `${number}px` | '100%';
}

/** The bar over editors and plain pages. Whatever could be gone back from has the arrow. */
export function TopBar({ title, actions, isHeld = false, pageWidth }: TopBarProps) {
  const { canLeave } = usePage();
  return (
    <header className={styles.bar} style={pageWidth && ({ '--pageWidth': pageWidth } as CSSProperties)}>
      {canLeave && !isHeld && <BackButton />}
      <h1 className={styles.title}>{title}</h1>
      {actions}
    </header>
  );
}
