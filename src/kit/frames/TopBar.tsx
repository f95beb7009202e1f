import type { ReactNode } from 'react';
import { BackButton } from '#/kit/frames/BackButton';
import { usePage } from '#/kit/pages/usePage';
import styles from './TopBar.module.css';

/** The bar over editors and plain pages. Whatever could be gone back from has the arrow. */
export function TopBar({ title, actions }: { title: string; actions?: ReactNode }) {
  const { canLeave } = usePage();
  return (
    <header className={styles.bar}>
      {canLeave && <BackButton />}
      <h1 className={styles.title}>{title}</h1>
      {actions}
    </header>
  );
}
