import type { ReactNode } from 'react';
import type { Icon } from '#/kit/views/icon';
import styles from './EmptyState.module.css';

interface EmptyStateProps {
  icon: Icon;
  title?: string | undefined;
  message: string;
  /** The next step, usually a button. */
  action?: ReactNode;
  role?: 'alert';
}

export function EmptyState({ icon: Picture, title, message, action, role }: EmptyStateProps) {
  return (
    <div role={role} className={styles.state}>
      <span className={styles.icon}>
        <Picture width={30} height={30} aria-hidden />
      </span>
      {title && <h2 className={styles.title}>{title}</h2>}
      <p className={styles.message}>{message}</p>
      {action && <div className={styles.action}>{action}</div>}
    </div>
  );
}
