import { IconBadge } from '#/kit/views/IconBadge';
import type { Icon } from '#/kit/views/icon';
import IconChevronRight from '~icons/ic/round-chevron-right';
import styles from './NavigationCard.module.css';

interface NavigationCardProps {
  icon: Icon;
  title: string;
  subtitle: string;
  onTap: () => void;
}

/** An entry of a page that only leads to other pages. */
export function NavigationCard({ icon, title, subtitle, onTap }: NavigationCardProps) {
  return (
    <button type="button" className={styles.card} onClick={onTap}>
      <IconBadge icon={icon} />
      <span className={styles.texts}>
        <span className={styles.title}>{title}</span>
        <span className={styles.subtitle}>{subtitle}</span>
      </span>
      <IconChevronRight className={styles.chevron} aria-hidden />
    </button>
  );
}
