import type { ReactNode } from 'react';
import { IconBadge } from '#/kit/views/IconBadge';
import type { Icon } from '#/kit/views/icon';
import { ListRow, rowArrow } from '#/kit/views/ListRow';
import styles from './NavigationCard.module.css';

interface NavigationCardProps {
  icon: Icon;
  /** Of the icon, when it says more than its picture. */
  colors?: { background: string; color: string } | undefined;
  title: string;
  subtitle: ReactNode;
  /** Before the arrow. */
  marks?: ReactNode;
  onTap: () => void;
}

/** One row on a card of its own, which leads to a page. */
export function NavigationCard({ icon, colors, title, subtitle, marks, onTap }: NavigationCardProps) {
  return (
    <div className={styles.card}>
      <ListRow
        isEntry
        leading={<IconBadge icon={icon} background={colors?.background} foreground={colors?.color} />}
        title={title}
        detail={subtitle}
        trailing={
          marks ? (
            <span className={styles.marks}>
              {marks}
              {rowArrow}
            </span>
          ) : (
            rowArrow
          )
        }
        onTap={onTap}
      />
    </div>
  );
}
