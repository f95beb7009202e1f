import { IconBadge } from '#/kit/views/IconBadge';
import type { Icon } from '#/kit/views/icon';
import { ListRow, rowArrow } from '#/kit/views/ListRow';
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
    <div className={styles.card}>
      <ListRow
        isEntry
        leading={<IconBadge icon={icon} />}
        title={title}
        detail={subtitle}
        trailing={rowArrow}
        onTap={onTap}
      />
    </div>
  );
}
