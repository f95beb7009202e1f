import styles from './IconBadge.module.css';
import type { Icon } from './icon';

interface IconBadgeProps {
  icon: Icon;
  background?: string;
  foreground?: string;
}

export function IconBadge({ icon: Symbol, background, foreground }: IconBadgeProps) {
  return (
    <span className={styles.badge} style={{ background, color: foreground }}>
      <Symbol className={styles.icon} aria-hidden />
    </span>
  );
}
