import type { Icon } from '#/kit/views/icon';
import styles from './IconBadge.module.css';

interface IconBadgeProps {
  icon: Icon;
  background?: string | undefined;
  foreground?: string | undefined;
}

export function IconBadge({ icon: Picture, background, foreground }: IconBadgeProps) {
  return (
    <span className={styles.badge} style={{ background, color: foreground }}>
      <Picture className={styles.icon} aria-hidden />
    </span>
  );
}
