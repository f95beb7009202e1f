import type { ReactNode } from 'react';
import { BackButton } from '#/kit/frames/BackButton';
import styles from '#/kit/frames/TopBar.module.css';
import { usePage } from '#/kit/pages/usePage';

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
