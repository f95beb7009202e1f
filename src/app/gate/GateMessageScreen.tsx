import type { ReactNode } from 'react';
import { signOut } from '#/account/signOut';
import { ActionButton } from '#/kit/controls/ActionButton';
import type { Icon } from '#/kit/views/icon';
import styles from './GateMessageScreen.module.css';

interface GateMessageScreenProps {
  icon: Icon;
  title: string;
  children: ReactNode;
  /** What helps in this case, above the way out. */
  extra?: ReactNode;
  canSignOut?: boolean;
}

/** Why somebody can't work now, and what he can do. */
export function GateMessageScreen({
  icon: Picture,
  title,
  children,
  extra,
  canSignOut = true,
}: GateMessageScreenProps) {
  return (
    <main className={styles.screen}>
      <div className={styles.column}>
        <Picture className={styles.icon} aria-hidden />
        <h1>{title}</h1>
        <p>{children}</p>
        <div className={styles.ways}>
          {extra}
          {canSignOut && <ActionButton onClick={() => signOut()}>Çıkış yap</ActionButton>}
        </div>
      </div>
    </main>
  );
}
