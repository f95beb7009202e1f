import type { ReactNode } from 'react';
import { BackButton } from '#/kit/frames/BackButton';
import { usePage } from '#/kit/pages/usePage';
import styles from './TopBar.module.css';

interface TopBarProps {
  title: string;
  actions?: ReactNode;
  /** While something runs that mustn't be left. */
  isHeld?: boolean;
}

/** The bar over editors and plain pages. Whatever could be gone back from has the arrow. */
export function TopBar({ title, actions, isHeld = false }: TopBarProps) {
  const { canLeave } = usePage();
  return (
    <header className={styles.bar}>
      {canLeave && !isHeld && <BackButton />}
      <h1 className={styles.title}>{title}</h1>
      {actions}
    </header>
  );
}
